// Draws all figures, to judge them: show_figures PACKAGE FOLDER [WORD]
// as in: build/play/show_figures build/play/package /tmp/figures Ghost
//
// outlines.png shows each figure in black, where people are 80 units high; people.png what people look like and wear;
// and there is a sheet for every four animations, eight moments of each in a row. With a word only animations of
// figures with that name, or whose own names begin with it, are drawn.

#include "engine/app/Components.h"
#include "engine/app/Shell.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Label.h"
#include "game/characters/scene/AvatarControl.h"

#include <algorithm>
#include <iostream>

using namespace engine;
using namespace game;
namespace fs = std::filesystem;

namespace {

// The height of a row in world units. Four rows make 10.8 units, the whole height that the camera
// sees.
constexpr float floorToFloor = 2.7f;
constexpr int columns = 8, rows = 4;

struct Wardrobe {
    AvatarResourceConfigs parts;
    std::shared_ptr<AvatarAttachmentTransformsConfigs> transforms =
        std::make_shared<AvatarAttachmentTransformsConfigs>();

    // The parts have to be loaded first, because the transforms are loaded from them.
    Wardrobe() {
        parts.Load();
        transforms->Load(parts);
    }

    /// Returns the ID of a part that fits the gender. Consecutive numbers cycle through all of them.
    static std::string Pick(const AvatarResourceAttributes& from, AvatarGender gender, std::size_t number) {
        std::vector<std::string> fitting;
        for (const AvatarResourceAttribute& part : from.Dict)
            if (part.Gender == gender || part.Gender == AvatarGender::ALL) fitting.push_back(part.ID);
        // With three fitting parts, number 4 gives the one at index 1. An empty result stands for
        // no part, and Path passes it on unchanged.
        return fitting.empty() ? "" : fitting[number % fitting.size()];
    }

    static std::string Path(const char* kind, const std::string& id) {
        return id.empty() ? id : Format("Rigs/Players/{0}/{1}/", kind, id);
    }

    // The number is wrapped separately for each kind of part and for the three skins, so kinds of
    // different length go on making new combinations. Hat and weapon aren't set here; callers add
    // them.
    AvatarAttachmentAttributes Look(AvatarGender gender, std::size_t number) const {
        const char* skins[] = {"Yellow", "White", "Black"};
        AvatarAttachmentAttributes look;
        look.Skeleton.Path = Format("Rigs/Players/Skeletons/{0}/{1}/skeleton",
                                    gender == AvatarGender::FEMALE ? "Female" : "Male", skins[number % 3]);
        look.Hairstyle.Path = Path("Hairstyles", Pick(parts.Hairstyles, gender, number));
        look.Face.Path = Path("Faces", Pick(parts.Faces, gender, number));
        look.Clothes.Path = Path("Clothes", Pick(parts.Clothes, gender, number));
        look.Trousers.Path = Path("Trousers", Pick(parts.Trousers, gender, number));
        return look;
    }

    std::string Weapon(AvatarWeaponType type) const {
        // Takes the first weapon of the type, whatever gender it is listed for.
        const auto found = std::ranges::find(parts.Weapons.Dict, type, &AvatarResourceAttribute::WeaponType);
        return found == parts.Weapons.Dict.end() ? "" : Path("Weapons", found->ID);
    }
};

// A page of figures in a world of its own, so nothing is carried over from one page to the next.
// Fill it with Add, Dress and Write, then call Save. The shell and the wardrobe are only
// referenced and must outlive it.
class Sheet {
public:
    Sheet(Shell& shell, const fs::path& folder, const Wardrobe& wardrobe)
        : shell_(shell), folder_(folder), wardrobe_(wardrobe) {
        Shell::AddSystems(world_);
        Object& eye = world_.Create("Eye");
        eye.tag = "MainCamera";
        Camera& camera = eye.Add<Camera>();
        camera.halfHeight = floorToFloor * rows / 2;
        camera.background = *Color::Parse("#ecdfc3");
        camera.ambient = {};
        eye.Place().SetPosition({0, 0, -10});
    }

    AvatarControl& Add(const std::string& rig, float column, float row) {
        Object& figure = world_.Create(rig);
        // Columns are centred on x = 0, from -3.5 * 2.2 = -7.7 to 7.7. Row 0 stands at (2 - 1) *
        // 2.7 + 0.1 = 2.8 and row 3 at -5.3, just above the lower edge of the view at -5.4.
        figure.Place().SetPosition(
            {(column - (columns - 1) / 2.0f) * 2.2f, (rows / 2.0f - 1 - row) * floorToFloor + 0.1f, 0});
        Object& skeleton = world_.Create("skeleton", &figure);
        RigPlayer& player = skeleton.Add<RigPlayer>();
        player.rig = Resources::Load<Rig>(rig);
        // The player doesn't run by itself, so the pose set by MoveTo is still there after the
        // frames that Save draws.
        player.timeScale = 0;
        skeleton.Add<FigureRenderer>();
        return figure.Add<AvatarControl>();
    }

    void Dress(AvatarControl& figure, const AvatarAttachmentAttributes& look) {
        // ResetAvatar puts the figure together, so the transforms and the look have to be in place
        // before it is called.
        figure.config = wardrobe_.transforms;
        figure.data = look;
        figure.ResetAvatar(!look.Hat.Path.empty(), wardrobe_.parts.HidesHair(look.Hat.Path), true);
    }

    void Write(const std::string& text, float column, float row) {
        Object& object = world_.Create("Name");
        // The text starts near the top of its row: 2 * 2.7 - 0.28 = 5.12 in row 0, where the view
        // ends at 5.4. With z = -1 it is nearer to the camera than the figures at 0.
        object.Place().SetPosition(
            {(column - (columns - 1) / 2.0f) * 2.2f, (rows / 2.0f - row) * floorToFloor - 0.28f, -1});
        Label& label = object.Add<Label>();
        label.text = text;
        label.size = 15;
    }

    void Save(const std::string& name) {
        shell_.Frame(world_);
        shell_.Frame(world_);
        const fs::path file = folder_ / (name + ".png");
        // A failure is only reported, so the remaining sheets are still drawn.
        if (!shell_.GetDisplay().SavePicture(file)) std::cerr << file.string() << " can't be written\n";
    }

private:
    Shell& shell_;
    fs::path folder_;
    const Wardrobe& wardrobe_;
    World world_;
};

const std::string people = "Rigs/Players/Human";

// Starts the animation anew and steps to the given time in one go. A figure's effect, if it has
// one, is moved by the same time so that both show the same moment.
void MoveTo(AvatarControl& figure, const RigAnimation& animation, float time) {
    figure.SetAnimation(0, animation.name, false, true);
    figure.animationState->Advance(time);
    if (figure.skillEffect) figure.skillEffect->Track().Advance(time);
}

class Figures {
public:
    // Lists the rigs by the names under which Resources loads them: Rigs/Players/Human.rig becomes
    // Rigs/Players/Human. The package must be open by now, since the wardrobe is loaded from it as
    // well.
    Figures(Shell& shell, fs::path folder) : shell_(shell), folder_(std::move(folder)) {
        const fs::path& package = Resources::Package();
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(package / "Rigs"))
            if (entry.path().extension() == ".rig")
                rigs_.push_back(entry.path().lexically_relative(package).replace_extension().generic_string());
        // Directories are read in no fixed order. Sorting keeps each figure in the same place from
        // run to run.
        std::ranges::sort(rigs_);
    }

    void DrawOutlines() {
        Sheet sheet(shell_, folder_, wardrobe_);
        int shown = 0;
        for (const std::string& rig : rigs_) {
            if (rig.find("Effects") != rig.npos) continue;
            // The human rig appears twice, dressed as a man and as a woman. Other rigs appear once
            // and as they are.
            for (int i = 0; i < (rig == people ? 2 : 1); ++i) {
                AvatarControl& figure = sheet.Add(rig, float(shown % columns), float(shown / columns));
                ++shown;
                if (rig == people)
                    sheet.Dress(figure, wardrobe_.Look(i == 0 ? AvatarGender::MALE : AvatarGender::FEMALE, 0));
                // A rig without this animation simply isn't posed.
                if (const RigAnimation* idle = figure.skeleton->GetRig()->FindAnimation("idle"))
                    MoveTo(figure, *idle, 0);
                // The screen units that 2.25 world units fill on a sheet 10.8 units high. If
                // kHeight is 720 this gives 150, and figures are scaled by 80 / 150. The same
                // factor goes to all of them, which keeps their heights comparable.
                const float people = 2.25f * Screen::kHeight / (rows * floorToFloor);
                figure.Owner()->Place().SetLocalScale(glm::vec3(80 / people));
                figure.SetColor({0, 0, 0, 1});
            }
        }
        sheet.Save("outlines");
    }

    void DrawPeople() {
        Sheet sheet(shell_, folder_, wardrobe_);
        for (int i = 0; i < columns; ++i) {
            const AvatarGender gender = i % 2 == 0 ? AvatarGender::MALE : AvatarGender::FEMALE;
            // Neighbouring columns form a pair, a man and a woman with the same number: 0, 0, 1, 1
            // and so on.
            const std::size_t number = i / 2;
            AvatarAttachmentAttributes look = wardrobe_.Look(gender, number);
            // The look is captured by reference, so the second call shows the changes made to it
            // in between.
            const auto show = [&](float row) {
                AvatarControl& figure = sheet.Add(people, float(i), row);
                sheet.Dress(figure, look);
                if (const RigAnimation* idle = figure.skeleton->GetRig()->FindAnimation("idle"))
                    MoveTo(figure, *idle, 0);
            };
            show(0);
            look.Weapon.Path = wardrobe_.Weapon(AvatarWeaponType(i % 3));
            look.Hat.Path = Wardrobe::Path("Hats", Wardrobe::Pick(wardrobe_.parts.Hats, gender, i));
            // One further than in the row above, so the second row shows other clothes wherever
            // more than one set fits.
            look.Clothes.Path = Wardrobe::Path("Clothes", Wardrobe::Pick(wardrobe_.parts.Clothes, gender, number + 1));
            look.Trousers.Path =
                Wardrobe::Path("Trousers", Wardrobe::Pick(wardrobe_.parts.Trousers, gender, number + 1));
            show(1);
            // Face, hairstyle and skeleton remain. This figure is put together without Dress,
            // which would pass true as the last argument, and it isn't posed.
            look.Hat.Path = look.Weapon.Path = look.Trousers.Path = look.Clothes.Path = "";
            AvatarControl& bare = sheet.Add(people, float(i), 2);
            bare.config = wardrobe_.transforms;
            bare.data = look;
            bare.ResetAvatar(false, false, false);
        }
        sheet.Save("people");
    }

    void DrawAnimations(const std::string& word) {
        for (const std::string& path : rigs_) {
            if (path.find("SkillEffects") != path.npos) continue;
            const std::string name = path.substr(path.rfind('/') + 1);
            // Keeps the rig loaded while the chosen pointers into its animations are in use.
            const auto rig = Resources::Load<Rig>(path);
            std::vector<const RigAnimation*> chosen;
            for (const RigAnimation& animation : rig->animations)
                if (word.empty() || name == word || animation.name.starts_with(word)) chosen.push_back(&animation);
            // Ten animations make sheets of four, four and two. Each sheet is named after the rig
            // and the first animation on it, as in Human-idle.
            for (std::size_t first = 0; first < chosen.size(); first += rows)
                DrawSheet(path, name + "-" + chosen[first]->name,
                          std::span(chosen).subspan(first, std::min<std::size_t>(rows, chosen.size() - first)));
        }
    }

private:
    void DrawSheet(const std::string& rig, const std::string& name, std::span<const RigAnimation* const> animations) {
        Sheet sheet(shell_, folder_, wardrobe_);
        for (std::size_t row = 0; row < animations.size(); ++row) {
            const RigAnimation& animation = *animations[row];
            for (int i = 0; i < columns; ++i) {
                AvatarControl& figure = sheet.Add(rig, float(i), float(row));
                // The weapon comes before the animation, so that MoveTo also finds the effect that
                // belongs to it.
                if (rig == people) Arm(sheet, figure, animation.name);
                // The eight moments are evenly spaced and include both ends: an animation of 1.4 s
                // is shown at 0, 0.2, 0.4 and so on up to 1.4.
                MoveTo(figure, animation, animation.length * float(i) / (columns - 1));
            }
            sheet.Write(Format("{0}  {1} s", animation.name, animation.length), 0, float(row));
        }
        sheet.Save(name);
    }

    /// Dresses the figure for an animation. The prefixes A_, B_ and C_ name the kind of weapon that it needs.
    void Arm(Sheet& sheet, AvatarControl& figure, const std::string& animation) {
        AvatarAttachmentAttributes look = wardrobe_.Look(AvatarGender::MALE, 0);
        // An underscore as second character marks the prefix: A_ gives type 0, B_ type 1 and C_
        // type 2. Other animations get the look of type 0, but SetWeaponType isn't called for
        // them.
        const bool armed = animation.size() > 1 && animation[1] == '_';
        const AvatarWeaponType type{armed ? animation[0] - 'A' : 0};
        look.Weapon.Path = wardrobe_.Weapon(type);
        sheet.Dress(figure, look);
        if (!armed) return;
        figure.SetWeaponType(type);
        // Like the player, the effect must stand still, so that only MoveTo advances it.
        if (figure.skillEffect) figure.skillEffect->timeScale = 0;
    }

    Shell& shell_;
    fs::path folder_;
    Wardrobe wardrobe_;
    std::vector<std::string> rigs_;
};

} // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::cerr << "usage: show_figures PACKAGE FOLDER [WORD]\n";
        return 2;
    }
    AddEngineComponents();
    Shell::OpenPackage(arguments[1]);
    fs::create_directories(arguments[2]);
    // Over a view 10.8 units high, 1080 pixels make 100 pixels a unit. The 19.2 units of width
    // leave room beside the outer columns at -7.7 and 7.7.
    Shell shell({.title = "figures", .size = {1920, 1080}, .offscreen = true});
    Figures figures(shell, arguments[2]);
    figures.DrawOutlines();
    figures.DrawPeople();
    figures.DrawAnimations(count > 3 ? arguments[3] : "");
}
