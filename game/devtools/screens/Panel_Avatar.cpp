/*
 * Dresses and tints a preview figure. Setting up binds one row per part, then the palette, and
 * last fills the dropdowns from the catalogues, which needs the rows. The look collects in `data`:
 * OK in the palette stores a tint there, while the reset button reads the chosen paths and hands
 * the whole look to the figure. A new tint or choice therefore shows only after a reset.
 */
#include "game/devtools/screens/Panel_Avatar.h"

#include "engine/base/Log.h"
#include "game/records/GlobalDefinition.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(Panel_Avatar)

namespace {

constexpr const char* kNone = "None";
constexpr float kLargestChannel = 255;

int ToChannel(float share) {
    // Clamps first and then cuts off the fraction: 0.5 gives 127.5 and so 127, and 1.2 gives 255.
    return int(std::clamp(share, 0.0f, 1.0f) * kLargestChannel);
}

float ToShare(int channel) {
    return float(channel) / kLargestChannel;
}

// Searches the caption for the words that name the folders. A caption with none of them leads to
// Path_Male and Path_Yellow.
std::string SkeletonPath(const std::string& caption) {
    const auto has = [&](const char* word) { return caption.find(word) != caption.npos; };
    const char* gender = has(Path_Female) ? Path_Female : Path_Male;
    const char* skin = has(Path_White) ? Path_White : has(Path_Black) ? Path_Black : Path_Yellow;
    return Format("{0}{1}/{2}/skeleton", Path_Rigs_Players_Skeletons, gender, skin);
}

/// Offers "None" and then the name of each entry.
template <class Entry> void Offer(Dropdown& dropdown, const std::vector<Entry>& entries, std::string Entry::*name) {
    std::vector<std::string> options{kNone};
    for (const Entry& entry : entries) options.push_back(entry.*name);
    dropdown.SetOptions(std::move(options));
}

} // namespace

// "None" gives an empty path, which stands for a part that isn't worn. The skeleton is the row
// without a folder, so its path is put together from the words in its caption.
std::string Panel_Avatar::Part::ChosenPath() const {
    const std::string caption = dropdown->Caption();
    if (caption == kNone) return "";
    return folder ? folder + caption + "/" : SkeletonPath(caption);
}

// Setting up

void Panel_Avatar::OnCreated() {
    hatHideHairToggle = Child<Toggle>("Toggle_HatHideHair");
    BindParts();
    BindPalette();
    resetSkeletonButton->clicked.Add(*this, [this] { OnResetSkeletonButtonClick(); });
    playAnimationButton->clicked.Add(*this, [this] { OnPlayAnimationButtonClick(); });
    LoadCatalogues();
}

void Panel_Avatar::OnStarted() {
    // Without a rig the dropdown keeps the options it has.
    if (const Rig* rig = animationAvatarControl->skeleton->GetRig())
        Offer(*animationDropdown, rig->animations, &RigAnimation::name);
}

void Panel_Avatar::BindParts() {
    const auto button = [this](const char* part) { return Child<Button>(Format("Button_{0}Color", part)); };
    const AvatarResourceConfigs& all = avatarConfigs;
    // The rows must stand in the order of ColorType, which serves as their index. They point into
    // `data` and `avatarConfigs`, so neither may move while the panel lives.
    parts_ = {
        {&data.Skeleton, skeletonDropdown, button("Skeleton")},
        {&data.Hairstyle, hairstyleDropdown, button("Hairstyle"), &all.Hairstyles, Path_Rigs_Players_Hairstyles},
        {&data.Hat, hatDropdown, button("Hat"), &all.Hats, Path_Rigs_Players_Hats},
        {&data.Face, faceDropdown, button("Face"), &all.Faces, Path_Rigs_Players_Faces},
        {&data.Clothes, clothesDropdown, button("Clothes"), &all.Clothes, Path_Rigs_Players_Clothes},
        {&data.Trousers, trousersDropdown, button("Trousers"), &all.Trousers, Path_Rigs_Players_Trousers},
        {&data.Weapon, weaponDropdown, button("Weapon"), &all.Weapons, Path_Rigs_Players_Weapons},
    };
    for (int part = CT_SKELETON; part <= CT_WEAPON; ++part)
        parts_[part].colorButton->clicked.Add(*this, [this, part] { OnColorButtonClick(ColorType(part)); });
}

void Panel_Avatar::BindPalette() {
    paletteImage = Child<Image>("Image_Palette");
    previewImage = Child<Image>("Image_Palette/Image_Preview");
    // The order matters, as SliderColor takes channels 0, 1 and 2 for red, green and blue.
    for (const std::string letter : {"R", "G", "B"}) {
        const Channel channel{Child<Slider>("Image_Palette/Slider_" + letter),
                              Child<Text>("Image_Palette/Text_Value" + letter)};
        channel.slider->changed.Add(*this, [this, channel](float) { OnSliderValueChanged(channel); });
        channels_.push_back(channel);
    }
    Child<Button>("Image_Palette/Button_OK")->clicked.Add(*this, [this] { OnOKButtonClick(); });
    paletteImage->Owner()->SetActive(false);
}

// The part catalogues come first because the list of slots is loaded from them. A failure is only
// logged, and the panel goes on with what it has.
void Panel_Avatar::LoadCatalogues() {
    const auto avatarTransforms = std::make_shared<AvatarAttachmentTransformsConfigs>();
    if (!avatarConfigs.Load()) Log::Warning("A part catalogue is missing, so its dropdown stays empty");
    if (!avatarTransforms->Load(avatarConfigs)) Log::Warning("A part has no list of slots, so nothing can be dressed");
    animationAvatarControl->config = avatarTransforms;
    for (const Part& part : parts_)
        if (part.catalogue) Offer(*part.dropdown, part.catalogue->Dict, &AvatarResourceAttribute::ID);
}

// The preview

void Panel_Avatar::OnResetSkeletonButtonClick() {
    // Only the paths change here, so tints confirmed earlier survive a new choice of parts.
    for (const Part& part : parts_) part.inLook->Path = part.ChosenPath();
    animationAvatarControl->data = data;
    animationAvatarControl->ResetAvatar(!data.Hat.Path.empty(), hatHideHairToggle->On(), true);
}

void Panel_Avatar::OnPlayAnimationButtonClick() {
    // Stopping comes before the check, so that "None" halts the running animation.
    animationAvatarControl->StopAnimation();
    const std::string name = animationDropdown->Caption();
    if (name != kNone) animationAvatarControl->SetAnimation(0, name, true, false);
}

// The palette

void Panel_Avatar::OnColorButtonClick(ColorType part) {
    // Remembers which row OK will tint. Pressing another part's colour button while the palette is
    // open switches to that row and drops the unconfirmed values.
    colorType = part;
    paletteImage->Owner()->SetActive(true);
    _InitPalette(parts_[part].colorButton->Owner()->Get<Image>()->color);
}

void Panel_Avatar::_InitPalette(const Color& color) {
    const int values[] = {ToChannel(color.r), ToChannel(color.g), ToChannel(color.b)};
    for (std::size_t i = 0; i < channels_.size(); ++i) {
        channels_[i].valueText->text = ToText(values[i]);
        channels_[i].slider->SetValue(float(values[i]));
    }
    // Comes after the loop, when all three sliders hold the new colour. Unlike a moved slider,
    // which makes the preview opaque, this keeps the alpha of the given colour.
    previewImage->color = SliderColor().WithAlpha(ToShare(ToChannel(color.a)));
}

void Panel_Avatar::OnSliderValueChanged(const Channel& channel) {
    // Cuts off the fraction just as SliderColor does, so the number shown is the one used: 127.9
    // counts as 127 in both.
    channel.valueText->text = ToText(int(channel.slider->Value()));
    previewImage->color = SliderColor();
}

Color Panel_Avatar::SliderColor() const {
    const auto share = [this](int index) { return ToShare(int(channels_[index].slider->Value())); };
    return {share(0), share(1), share(2), 1};
}

// Replaces the part's four tint values but keeps its path. Alpha becomes 1, since SliderColor has
// no slider for it. The button takes the tint too, and the palette starts from there when it is
// next opened.
void Panel_Avatar::OnOKButtonClick() {
    const Color tint = SliderColor();
    const Part& part = parts_[colorType];
    part.colorButton->Owner()->Get<Image>()->color = tint;
    *part.inLook = {part.inLook->Path, tint.r, tint.g, tint.b, tint.a};
    paletteImage->Owner()->SetActive(false);
}

} // namespace game
