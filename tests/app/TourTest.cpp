#include "engine/app/Tour.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"
#include "tests/base/TestFolder.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;

namespace {

Object& AddBox(World& world, const char* name, float x, Object* parent) {
    Object& box = world.Create(name, parent);
    RectTransform::In(box).SetSize({100, 100});
    RectTransform::Of(&box)->SetAnchoredPosition({x, 0});
    box.Add<Image>();
    return box;
}

/// A button that lets a field show up, and another button below a curtain.
void MakeStage(World& world) {
    Object& canvas = world.Create("Stage");
    canvas.Add<Canvas>();
    Object& field = AddBox(world, "Field", -300, &canvas);
    field.Add<InputField>();
    field.SetActive(false);
    AddBox(world, "Open", 0, &canvas).Add<Button>().clicked.Add([&field] { field.SetActive(true); });
    AddBox(world, "Covered", 300, &canvas).Add<Button>();
    AddBox(world, "Curtain", 300, &canvas);
}

/// What the tour tells on the standard error output.
std::string Play(Shell& shell, const std::filesystem::path& pictures, const std::string& script) {
    World world;
    Shell::AddSystems(world);
    world.AddScene("Stage", MakeStage);
    testing::internal::CaptureStderr();
    const bool played = Tour(shell, world, pictures, "Stage").Play("test", script);
    std::string told = testing::internal::GetCapturedStderr();
    EXPECT_EQ(played, told.empty());
    return told;
}

} // namespace

TEST(Tour, TakesPicturesOnItsWayOrSaysWhereItEnded) {
    const TestFolder folder;
    Shell shell({.title = "test", .offscreen = true});
    EXPECT_EQ(Play(shell, folder.Path(), "tap Open\nwait Stage/Field # a comment\ntap Field\ntype 阿灯\nshot named\n"),
              "");
    EXPECT_TRUE(std::filesystem::exists(folder.Path() / "test-01-named.png"));

    const struct {
        const char* script;
        const char* told;
    } cases[] = {
        {"\njump", "Tour test, line 2: jump: there is no step \"jump\""},
        {"wait Field", "line 1: wait Field: it was not shown in time"},
        {"tap Field", "it is not shown"},
        {"tap Covered", "it lies below \"Curtain\""},
        {"type a", "no field has the focus"},
        {"drag here there", "expected \"x,y x,y seconds\""},
        {"pass soon", "expected seconds"},
        {"scene Attic", "there is no scene \"Attic\""},
    };
    for (const auto& [script, told] : cases) EXPECT_THAT(Play(shell, folder.Path(), script), HasSubstr(told));
}
