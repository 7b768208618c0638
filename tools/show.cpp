// Draws one template into a picture: show PACKAGE TEMPLATE PICTURE.png
// as in: build/play/show build/play/package Blueprints/UI/Panel_DialogYesNo /tmp/dialog.png

#include "engine/app/Components.h"
#include "engine/app/Shell.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "game/designdata/Localization.h"

#include <iostream>

using namespace engine;

/// Activates the whole tree, since many templates start with their main content hidden.
static void ShowAll(Object& object) {
    object.SetActive(true);
    for (const auto& child : object.Children()) ShowAll(*child);
}

int main(int count, char** arguments) {
    if (count < 4) {
        std::cerr << "usage: show PACKAGE TEMPLATE PICTURE.png [--all]\n";
        return 2;
    }
    // Components are registered before the template is loaded below.
    engine::AddEngineComponents();
    Shell::OpenPackage(arguments[1]);
    game::LocalizationMgr::Load();
    game::LocalizationMgr::GetSystemLanguage();
    const auto shown = Resources::Load<Template>(arguments[2]);
    // A template that can't be loaded ends the program before a shell is made.
    if (!shown) return 1;

    Shell shell({.title = "show", .offscreen = true});
    World world;
    Shell::AddSystems(world);
    Object* canvas = nullptr;
    // Only a template whose root is a rectangle gets a canvas as parent. Anything else is put into
    // the world without one.
    if (RectTransform::Of(&shown->Root())) {
        canvas = &world.Create("Canvas");
        canvas->Add<Canvas>();
        RectTransform::In(*canvas);
    }
    Object& object = world.Instance(shown->Root(), canvas);
    // The root is shown in any case. Hidden children stay hidden unless a fourth argument is
    // given.
    object.SetActive(true);
    if (count > 4) ShowAll(object);
    // The picture shows the state after thirty frames, so what happens at the start has had time
    // to play.
    for (int i = 0; i < 30; ++i) shell.Frame(world);
    if (!shell.GetDisplay().SavePicture(arguments[3])) {
        std::cerr << arguments[3] << " can't be written\n";
        return 1;
    }
}
