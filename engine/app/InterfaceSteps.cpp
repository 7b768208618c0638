/*
 * Gives a Tour its steps for fingers and keyboard, and the flags and values by which it asks about
 * widgets. A step reads its Arguments, turns a point or an object's path into a place on the
 * screen, and pushes input events into the world's Interface, running frames so that they take
 * effect. Presses thus go the way of a player's input instead of calling a widget. Problems are
 * thrown as a TourFailure through Require.
 */
#include "engine/app/InterfaceSteps.h"

#include "engine/app/Tour.h"
#include "engine/base/Text.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/TextConversion.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

#include <algorithm>

namespace engine {
namespace {

Interface& InterfaceOf(Tour& tour) {
    return tour.GetWorld().Get<Interface>();
}

// Runs a frame for each event, so that two events sent one after the other never fall into the
// same frame.
void Send(Tour& tour, InputEvent event) {
    InterfaceOf(tour).Push(std::move(event));
    tour.Frame();
}

glm::vec2 MiddleOf(const Object& object) {
    const RectTransform* rect = RectTransform::Of(&object);
    Require(rect, object.name + " has no rectangle");
    // The point is measured from the pivot. With a pivot of (0, 1) and a size of 100 by 40 the
    // middle is at (50, -20).
    return rect->ToScreen((glm::vec2(0.5f) - rect->Pivot()) * rect->Size());
}

bool IsPoint(const std::string& word) {
    // A comma decides, so an object whose path contains one can't be named in these steps.
    return word.find(',') != std::string::npos;
}

/// Reads "x,y". Scripts are written for a screen 1280 units wide, which is centred on a wider one.
glm::vec2 ReadPoint(Arguments& arguments) {
    // On a screen 1600 wide the shift is 160, so "100,50" becomes (260, 50). At 1280 it is 0.
    return arguments.Point() + glm::vec2((Screen::Size().x - 1280) / 2, 0);
}

/// Reads "x,y", or a path, which stands for the middle of its object.
glm::vec2 ReadPlace(Tour& tour, Arguments& arguments) {
    return IsPoint(arguments.Peek()) ? ReadPoint(arguments) : MiddleOf(tour.Shown(arguments.Word()));
}

/// Like ReadPlace, but fails if a press there would hit another object.
glm::vec2 ReadPlaceToPress(Tour& tour, Arguments& arguments) {
    // A point is taken as it stands; only a path says which object ought to be hit.
    if (IsPoint(arguments.Peek())) return ReadPoint(arguments);
    const Object& object = tour.Shown(arguments.Word());
    const glm::vec2 middle = MiddleOf(object);
    const Object* hit = InterfaceOf(tour).HitAt(middle);
    Require(hit, "nothing there takes a tap");
    // The hit may be a part of the object, such as the picture in a button, so its parents are
    // searched as well. An object that merely covers it, or one above it in the tree, fails.
    for (const Object* above = hit; above; above = above->Parent())
        if (above == &object) return middle;
    throw TourFailure("it lies below \"" + hit->name + "\"");
}

glm::vec2 PlaceOfFinger(Tour& tour, int finger) {
    const auto place = InterfaceOf(tour).PointerPosition(finger);
    Require(place.has_value(), Format("finger {0} isn't down", finger));
    return *place;
}

void MoveFinger(Tour& tour, int finger, glm::vec2 to) {
    constexpr int frames = 10;
    const glm::vec2 from = PlaceOfFinger(tour, finger);
    // Starts at 1, as the finger is already at the start: from 0 to 200 it goes 20, 40 and on to
    // 200. The cast matters, since whole numbers would divide to 0 until the last frame.
    for (int frame = 1; frame <= frames; ++frame)
        Send(tour, InputEvent::Move(from + (to - from) * (float(frame) / frames), finger));
}

void AddFingerSteps(Tour& tour) {
    tour.AddStep("tap", [&tour](Arguments& arguments) {
        const glm::vec2 place = ReadPlaceToPress(tour, arguments);
        Send(tour, InputEvent::Down(place));
        // Pushed without a frame of its own, because the Pass that follows runs the frames that
        // deal with it. The press has had its frame by then.
        InterfaceOf(tour).Push(InputEvent::Up(place));
        tour.Pass(0.1f);
    });
    tour.AddStep("drag", [&tour](Arguments& arguments) {
        // Declared one after the other, the two places are read in the order of the line. Both are
        // known before the finger goes down, so a bad second place fails without leaving it
        // pressed.
        const glm::vec2 from = ReadPlaceToPress(tour, arguments), to = ReadPlace(tour, arguments);
        Send(tour, InputEvent::Down(from));
        MoveFinger(tour, 0, to);
        // An optional last number holds the finger at the target for that many seconds before it
        // lets go.
        tour.Pass(arguments.Empty() ? 0 : float(arguments.Number()));
        Send(tour, InputEvent::Up(to));
    });
    tour.AddStep("press", [&tour](Arguments& arguments) {
        // Read in a statement of its own, because the order in which a call's arguments are
        // evaluated isn't fixed and the number comes first in the line.
        const int finger = arguments.Int();
        Send(tour, InputEvent::Down(ReadPlaceToPress(tour, arguments), finger));
    });
    tour.AddStep("move", [&tour](Arguments& arguments) {
        const int finger = arguments.Int();
        MoveFinger(tour, finger, ReadPlace(tour, arguments));
    });
    tour.AddStep("release", [&tour](Arguments& arguments) {
        const int finger = arguments.Int();
        // Lifts the finger where the interface last had it, so the step needs no place, but fails
        // if that finger isn't down.
        Send(tour, InputEvent::Up(PlaceOfFinger(tour, finger), finger));
    });
}

void AddKeyboardSteps(Tour& tour) {
    tour.AddStep("type", [&tour](Arguments& arguments) {
        InputField* field = InterfaceOf(tour).Focused();
        Require(field, "no field has the focus");
        // Empties the field first, so that the typed text replaces what was there. The field needs
        // the focus already, for instance from a tap.
        field->SetText("");
        Send(tour, InputEvent::Typed(arguments.Rest()));
    });
    tour.AddStep("key", [&tour](Arguments& arguments) {
        const Key key = arguments.Enum<Key>();
        Send(tour, InputEvent::Pressed(key));
        Send(tour, InputEvent::Released(key));
    });
}

/// Returns the shown texts of an object and of all below it, in one line.
std::string TextOf(const Object& object) {
    std::string all;
    const auto add = [&all](const std::string& text) { all += text.empty() ? "" : text + " "; };
    for (const Component* component : object.GetAllBelow<Component>()) {
        // Texts of components that are switched off are left out.
        if (!component->Enabled()) continue;
        if (const auto* text = dynamic_cast<const Text*>(component)) add(text->text);
        if (const auto* label = dynamic_cast<const Label*>(component)) add(label->text);
        if (const auto* field = dynamic_cast<const InputField*>(component)) add(field->GetText());
    }
    std::ranges::replace(all, '\n', ' ');
    // Line breaks have become spaces and marks are taken out, so a tour compares plain words:
    // "Buy\nnow" followed by "5" reads "Buy now 5". The trim removes the space that was added
    // after the last text.
    return Trim(TextConversion::WithoutMarks(all));
}

template <class Widget> const Widget& ReadWidget(Tour& tour, Arguments& arguments, const char* kind) {
    const Object& object = tour.Shown(arguments.Word());
    Require(object.Get<Widget>(), Format("{0} is no {1}", object.name, kind));
    return *object.Get<Widget>();
}

void AddWidgetValues(Tour& tour) {
    // Both this flag and the next use FindShown, where null is an answer; the values below need
    // the object to be there.
    tour.AddFlag("shown", [&tour](Arguments& arguments) { return tour.FindShown(arguments.Word()) != nullptr; });
    tour.AddFlag("gone", [&tour](Arguments& arguments) { return tour.FindShown(arguments.Word()) == nullptr; });
    tour.AddValue("text", [&tour](Arguments& arguments) { return TextOf(tour.Shown(arguments.Word())); });
    tour.AddFlag("usable",
                 [&tour](Arguments& arguments) { return ReadWidget<Button>(tour, arguments, "button").interactable; });
    tour.AddFlag("on", [&tour](Arguments& arguments) { return ReadWidget<Toggle>(tour, arguments, "toggle").On(); });
}

} // namespace

void AddInterfaceSteps(Tour& tour) {
    AddFingerSteps(tour);
    AddKeyboardSteps(tour);
    AddWidgetValues(tour);
}

} // namespace engine
