/*
 * Checks templates: object trees written as JSON, packed to a file, loaded through Resources and
 * copied into a World. The fixture writes one dialog into a folder of its own, and ExpectDialog
 * compares the loaded template and its copies with that text. References inside a copy have to
 * lead to the copy's own objects. The remaining tests deal with scenes made from templates, paths
 * that give none, and how long a shared template lives.
 */
#include "tests/base/TestFolder.h"
#include "tests/scene/Witness.h"

#include "engine/base/VectorValues.h"
#include "engine/scene/Template.h"

#include <nlohmann/json.hpp>

#include <filesystem>
#include <fstream>

namespace {

// Has one field of each kind that a template must be able to fill: text, a reference, a list of
// references, numbers and another template.
class Button : public Component {
public:
    std::string caption;
    Ref<Object> frame;
    std::vector<Ref<Button>> partners;
    glm::vec2 size{1};
    std::shared_ptr<const Template> opens;

    FIELDS(Button, caption, frame, partners, size, opens)
};

// References are written as names or paths, with "." for the object itself. "Unheard" is a class
// that isn't registered and "Missing" a template that doesn't exist; both have to be passed over
// without losing the rest.
constexpr std::string_view dialog = R"({
    "name": "Dialog", "tag": "Window", "layer": 5, "angles": [0, 90, 0],
    "components": [{"class": "Witness"}, {"class": "Unheard", "fields": {"of": 1}}],
    "children": [
        {"name": "Frame", "active": false, "position": [1, 2, 3], "scale": 2},
        {"name": "Buttons", "children": [
            {"name": "Yes", "components": [{"class": "Button", "fields": {
                "caption": "好", "frame": "Frame", "partners": ["No", "."], "size": [3, 4], "opens": "Missing"}}]},
            {"name": "No", "components": [{"class": "Button", "enabled": false, "fields": {"frame": "Dialog"}}],
             "children": [{"name": "Caption"}]}]}]})";

class TemplateTest : public testing::Test {
protected:
    TemplateTest() {
        // The file names its components by class, so the classes are registered before it is
        // loaded.
        ComponentTypes::Add<Button>();
        ComponentTypes::Add<Witness>();
        std::filesystem::create_directories(folder);
        Write("Dialog.template", Template::Pack(*ParseJson(dialog)));
        Resources::Open(folder);
        Witness::Calls();
    }

    void Write(const std::string& name, const std::string& bytes) { std::ofstream(folder / name) << bytes; }

    TestFolder own;
    // Lies one level below the test's own folder, so that a file written to "../" still lands
    // inside that. It must be declared after `own`, which it is made from.
    std::filesystem::path folder = own.Path() / "package";
    World world;
};

// References are compared with objects found under the given root, so a copy that still pointed
// into its original would fail.
void ExpectDialog(const Object& root) {
    EXPECT_EQ(root.tag, "Window");
    EXPECT_EQ(root.layer, 5);
    // The component of the unregistered class has been left out.
    EXPECT_EQ(root.Components().size(), 1u);
    const Object& frame = *root.Find("Frame");
    EXPECT_FALSE(frame.ActiveSelf());
    EXPECT_EQ(frame.Place().LocalPosition(), glm::vec3(1, 2, 3));
    // A single number in the file stands for all three axes.
    EXPECT_EQ(frame.Place().LocalScale(), glm::vec3(2));

    const Button& yes = *root.Find("Buttons/Yes")->Get<Button>();
    Button& no = *root.Find("Buttons/No")->Get<Button>();
    EXPECT_EQ(yes.caption, "好");
    EXPECT_EQ(yes.frame, &frame);
    EXPECT_EQ(yes.partners[0], &no);
    EXPECT_EQ(yes.partners[1], &yes);
    EXPECT_EQ(yes.size, glm::vec2(3, 4));
    EXPECT_FALSE(yes.opens);
    EXPECT_EQ(no.frame, &root);
    EXPECT_FALSE(no.Enabled());
    // The path may start at any depth: "No" is not a child of the root but is found below
    // "Buttons".
    EXPECT_EQ(Template::Refer(root, "No/Caption"), root.Find("Buttons/No/Caption"));
}

TEST_F(TemplateTest, InstancesAreWholeCopiesOfTheirOwn) {
    const auto loaded = Resources::Load<Template>("Dialog");
    ASSERT_TRUE(loaded);
    ExpectDialog(loaded->Root());

    Object& instance = world.Instance(loaded->Root());
    EXPECT_EQ(instance.name, "Dialog(Clone)");
    ExpectDialog(instance);
    // The calls come from the instance alone; loading the template has woken nothing.
    EXPECT_THAT(Witness::Calls(), ElementsAre("Dialog(Clone): created", "Dialog(Clone): shown"));

    // A live object, a subtree and a component can be instanced too.
    ExpectDialog(world.Instance(instance));
    Object& part = world.Instance(*loaded->Root().Find("Buttons"));
    // Frame lies outside the copied part, so the reference keeps its old target, while the one to
    // "No" moves over to the copy.
    EXPECT_EQ(part.Find("Yes")->Get<Button>()->frame, loaded->Root().Find("Frame"));
    EXPECT_EQ(part.Find("Yes")->Get<Button>()->partners[0]->Owner(), part.Find("No"));
    // Copies the whole object that the button sits on and returns the matching component of the
    // copy.
    Button& button = world.InstanceOf(*part.Find("Yes")->Get<Button>(), &instance);
    EXPECT_EQ(button.Owner()->name, "Yes(Clone)");
    EXPECT_EQ(button.Owner()->Parent(), &instance);
    EXPECT_EQ(button.partners[1], &button);
}

TEST_F(TemplateTest, AnInstanceIsInItsPlaceWhenItIsCreated) {
    Object& parent = world.Create("parent");
    parent.Place().SetLocalPosition({10, 0, 0});
    Object& instance =
        world.Instance(Resources::Load<Template>("Dialog")->Root(), {1, 2, 3}, glm::quat(1, 0, 0, 0), &parent);
    // The given place is one in the world, so under a parent at x = 10 the local x is 1 - 10 = -9.
    EXPECT_EQ(instance.Place().LocalPosition(), glm::vec3(-9, 2, 3));
    EXPECT_EQ(instance.Place().Rotation(), glm::quat(1, 0, 0, 0));
}

TEST_F(TemplateTest, ChangesWithoutACallback) {
    // The pointer returned by Load is dropped at once; the root stays valid because Resources
    // keeps the template until unused ones are unloaded.
    Object& root = Resources::Load<Template>("Dialog")->Root();
    root.SetActive(false);
    root.SetActive(true);
    root.Find("Frame")->Destroy();
    root.Add<Witness>();
    // A template is in no world, so no frame is needed to remove the object. Later copies lack it
    // too, since they are made from this changed tree.
    EXPECT_FALSE(root.Find("Frame"));
    EXPECT_THAT(Witness::Calls(), IsEmpty());
    EXPECT_FALSE(world.Instance(root).Find("Frame"));
}

TEST_F(TemplateTest, MakesAScene) {
    std::filesystem::create_directories(folder / "Scenes");
    Write("Scenes/yard.template", Template::Pack(*ParseJson(dialog)));
    world.LoadScene("yard");
    world.Frame(0);
    ASSERT_TRUE(world.Find("Buttons"));
    // The template's root only stands for the scene; its children become objects without a parent.
    EXPECT_EQ(world.Find("Buttons")->Parent(), nullptr);
    EXPECT_EQ(world.Find("Yes")->Get<Button>()->frame->GetWorld(), &world);
}

TEST_F(TemplateTest, WhatIsMissingBrokenOrOutsideIsNoneAndNamedOnce) {
    Write("Broken.template", "no template");
    Write("../Outside.template", Template::Pack(*ParseJson(dialog)));
    std::filesystem::create_directories(folder / "Sub");
    const std::string absolute = (folder / "Dialog").string();
    // "Sub" exists, so "Sub/../Dialog" would lead to a real file, as would the absolute path and
    // "../Outside". They are refused for their form, not because nothing is there.
    for (const std::string& path :
         {std::string("Nothing"), std::string("Broken"), std::string("../Outside"), std::string("Sub/../Dialog"),
          std::string("Sub\\Dialog"), absolute, std::string()}) {
        int messages = 0;
        const ListenerId listener = Log::Feed().Add([&](const LogMessage&) { ++messages; });
        EXPECT_FALSE(Resources::Load<Template>(path)) << path;
        EXPECT_FALSE(Resources::Load<Template>(path)) << path;
        // Each path is asked for twice but reported once, so a failure has to be remembered.
        EXPECT_EQ(messages, 1) << path;
        // The listener refers to `messages`, which ends with this round.
        Log::Feed().Remove(listener);
    }
}

TEST_F(TemplateTest, IsSharedUntilUnusedOnesAreUnloaded) {
    auto held = Resources::Load<Template>("Dialog");
    Resources::UnloadUnused();
    EXPECT_EQ(Resources::Load<Template>("Dialog"), held);
    const Ref<Object> root = &held->Root();
    // Now Resources alone holds the template, so the next unloading destroys it and its objects,
    // and the reference reads as none.
    held.reset();
    Resources::UnloadUnused();
    EXPECT_FALSE(root);
}

} // namespace
