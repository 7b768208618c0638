/*
 * Pushes raw pointer events into the interface and checks which objects hear of them, and in which
 * order. Listen turns each call of a listener into a log entry, and Log hands over the entries
 * since the last check. A one-time reaction lets a test change the scene from inside a listener,
 * while the press or click is still being delivered. Other tests ask the interface directly what
 * is hit or pressed.
 */
#include "tests/ui/Stage.h"

#include "engine/ui/Button.h"

#include <functional>

using Input = InputEvent;

class PointerRules : public Stage {
protected:
    /// Subscribes the object to these actions, and logs each as "name action".
    void Listen(Object& object, std::initializer_list<PointerAction> actions) {
        // The action's value is the index, so the names must keep the order of PointerAction.
        static constexpr const char* names[] = {"down", "begin", "drag", "up", "click", "drop", "end"};
        for (PointerAction action : actions)
            object.GetOrAdd<PointerEvents>().On(action).Add([this, &object, action](const PointerEvent& event) {
                log.push_back(object.name + " " + names[static_cast<int>(action)]);
                // Pointer 0 is logged without its number; other fingers show theirs, as in "key
                // click 1".
                if (event.pointer) log.back() += " " + std::to_string(event.pointer);
                // The reaction is taken out before it runs, so it runs once and may set up the
                // next one itself.
                if (const auto then = std::exchange(reaction, nullptr)) then();
            });
    }

    std::vector<std::string> Log() { return std::exchange(log, {}); }

    std::vector<std::string> log;
    /// Runs in the next listener that is called.
    std::function<void()> reaction;
    // The list covers 0 to 400 both ways, the key 50 to 150 within it, and the bin lies apart at
    // 750 to 850 by 150 to 250.
    Object& list = AddBox("list", {200, 200}, {400, 400});
    Object& key = AddBox("key", {100, 100}, {100, 100}, &list);
    Object& bin = AddBox("bin", {800, 200}, {100, 100});
};

// A move of 7 is still a click, one of 8 begins a drag. The key doesn't listen for drags, so its
// parent list gets them, and the key gets its up but no click. Nothing takes drags from the bin,
// so leaving it and coming back still clicks, while releasing outside doesn't.
TEST_F(PointerRules, OnePointerTellsItsStory) {
    using enum PointerAction;
    Listen(list, {BeginDrag, Drag, EndDrag, Click});
    Listen(key, {Down, Up, Click});
    Listen(bin, {Drop, Click});
    const struct {
        std::vector<Input> events;
        std::vector<std::string> log;
    } cases[] = {
        {{Input::Down({100, 100}), Input::Move({107, 100}), Input::Up({107, 100})},
         {"key down", "key up", "key click"}},
        {{Input::Down({100, 100}), Input::Move({108, 100}), Input::Move({800, 200}), Input::Up({800, 200})},
         {"key down", "list begin", "list drag", "key up", "bin drop", "list end"}},
        {{Input::Down({300, 300}), Input::Up({301, 300})}, {"list click"}},
        {{Input::Down({800, 200}), Input::Move({700, 200}), Input::Up({840, 200})}, {"bin click"}},
        {{Input::Down({800, 200}), Input::Up({700, 200})}, {}},
        {{Input::Down({1000, 600}), Input::Move({100, 100}), Input::Up({100, 100})}, {}},
    };
    for (const auto& [events, wanted] : cases) {
        for (const Input& event : events) interface.Push(event);
        world.Frame(0.02f);
        EXPECT_EQ(Log(), wanted);
    }
}

// Whatever happens to the key after the down, it still gets the up, but a click needs it to be
// reachable at the release.
TEST_F(PointerRules, TheOneThatGotTheDownGetsTheRest) {
    using enum PointerAction;
    Listen(key, {Down, BeginDrag, Drag, Up, Click, EndDrag});
    CanvasGroup& group = root.Add<CanvasGroup>();
    const std::vector<std::function<void()>> changes = {
        [&] { key.SetActive(false); },
        [&] { list.SetActive(false); },
        [&] { group.takesInput = false; },
        [&] {
            // The resets in the loop don't remove the cover, so this change must be the last.
            AddBox("cover", {200, 200}, {400, 400});
        },
    };
    for (const auto& change : changes) {
        reaction = change;
        Tap({100, 100});
        EXPECT_THAT(Log(), ElementsAre("key down", "key up")) << "no click";
        key.SetActive(true);
        list.SetActive(true);
        group.takesInput = true;
    }
    root.Find("cover")->Destroy();
    world.Frame(0.02f);

    // A drag that starts after input was shut off still runs to its end, because the press came
    // before.
    reaction = [&] { group.takesInput = false; };
    Do({Input::Down({100, 100}), Input::Move({100, 200}), Input::Move({900, 700}), Input::Up({900, 700})});
    EXPECT_THAT(Log(), ElementsAre("key down", "key begin", "key drag", "key up", "key end"));
    Tap({100, 100});
    EXPECT_THAT(Log(), IsEmpty()) << "all input is shut off";
}

// The time until the second down counts, not its release: holding for 0.6 s doesn't help. After a
// pause of 0.5 s, at a distant point, or when the first tap has changed nothing, the second tap
// clicks.
TEST_F(PointerRules, ATapTooManyDoesntClickWhatTheOneBeforeItHasUncovered) {
    for (Object* object : {&list, &key, &bin}) Listen(*object, {PointerAction::Click});
    const struct {
        std::function<void()> firstTap;
        float pause;
        glm::vec2 secondTap;
        std::vector<std::string> log;
        float hold = 0;
    } cases[] = {
        {[&] { key.SetActive(false); }, 0.1f, {105, 95}, {"key click"}},
        {[&] { key.SetActive(false); }, 0.1f, {105, 95}, {"key click"}, 0.6f},
        {[&] { key.SetActive(false); }, 0.5f, {100, 100}, {"key click", "list click"}},
        {[&] { key.SetActive(false); }, 0.1f, {800, 200}, {"key click", "bin click"}},
        {[] {}, 0.1f, {100, 100}, {"key click", "key click"}},
    };
    for (const auto& c : cases) {
        key.SetActive(true);
        // These 0.66 s keep the taps of the previous case from counting as the first tap of this
        // one.
        world.Frame(0.33f);
        world.Frame(0.33f);
        reaction = c.firstTap;
        Tap({100, 100});
        world.Frame(c.pause / 2);
        world.Frame(c.pause / 2);
        Do({Input::Down(c.secondTap)});
        world.Frame(c.hold / 2);
        world.Frame(c.hold / 2);
        Do({Input::Up(c.secondTap)});
        EXPECT_EQ(Log(), c.log);
    }
}

// Finger 2 rises 0.66 s after the call, but its press is older than the call, so waiting doesn't
// make it a click.
TEST_F(PointerRules, AFingerThatWasAlreadyDownDoesntClickANewMeaning) {
    Listen(key, {PointerAction::Click});
    reaction = [&] { interface.IgnoreDoubleTap(); };
    Do({Input::Down({100, 100}, 1), Input::Down({100, 100}, 2), Input::Up({100, 100}, 1)});
    world.Frame(0.33f);
    world.Frame(0.33f);
    Do({Input::Up({100, 100}, 2)});
    EXPECT_THAT(Log(), ElementsAre("key click 1"));
}

TEST_F(PointerRules, FingersGoTheirOwnWays) {
    using enum PointerAction;
    Listen(key, {Down, Up, Click});
    Listen(bin, {BeginDrag, EndDrag});
    Do({Input::Down({100, 100}, 1), Input::Down({800, 200}, 2), Input::Move({900, 200}, 2)});
    EXPECT_EQ(interface.PointerPosition(1), glm::vec2(100, 100));
    EXPECT_EQ(interface.PointerPosition(2), glm::vec2(900, 200));
    Do({Input::Up({100, 100}, 1), Input::Up({900, 200}, 2)});
    EXPECT_THAT(Log(), ElementsAre("key down 1", "bin begin 2", "key up 1", "key click 1", "bin end 2"));
    EXPECT_FALSE(interface.PointerPosition(1));
}

// A press is reported even if it begins and ends within one frame. In the third frame the key is
// let go and the point beside it tapped, and only the newer press is seen.
TEST_F(PointerRules, PollingMissesNoPress) {
    Listen(key, {PointerAction::Click});
    constexpr glm::vec2 onKey(100, 100), beside(1000, 600);
    const struct {
        std::vector<Input> events;
        std::optional<PolledPress> seen;
    } frames[] = {
        {{Input::Down(onKey)}, PolledPress{onKey, true, true}},
        {{}, PolledPress{onKey, false, true}},
        {{Input::Up(onKey), Input::Down(beside), Input::Up(beside)}, PolledPress{beside, true, false}},
        {{}, std::nullopt},
        {{Input::Down(onKey), Input::Up(onKey)}, PolledPress{onKey, true, true}}, // the click hides the list
        {{}, std::nullopt},
    };
    // The click in the third frame uses up the outer reaction, which arms the inner one; that
    // hides the list at the click in the fifth.
    reaction = [&] { reaction = [&] { list.SetActive(false); }; };
    for (const auto& [events, seen] : frames) {
        for (const Input& event : events) interface.Push(event);
        world.Frame(0.02f);
        const std::optional<PolledPress> press = interface.FirstPress();
        ASSERT_EQ(press.has_value(), seen.has_value());
        if (!press) continue;
        EXPECT_EQ(press->position, seen->position);
        EXPECT_EQ(press->isNew, seen->isNew);
        EXPECT_EQ(press->beganOnInterface, seen->beganOnInterface);
    }
}

// Destroying the list takes the key with it. The second down listener still runs, but no up or
// click follows.
TEST_F(PointerRules, ListenersMayDestroyWhatTheyRunOn) {
    using enum PointerAction;
    Listen(key, {Down, Up, Click});
    Listen(key, {Down});
    reaction = [&] { list.Destroy(); };
    Tap({100, 100});
    EXPECT_THAT(Log(), ElementsAre("key down", "key down"));
    Tap({100, 100});
    EXPECT_THAT(Log(), IsEmpty());
}

TEST_F(PointerRules, OnlyWhatShowsAndCatchesIsHit) {
    EXPECT_EQ(interface.HitAt({100, 100}), &key);
    key.Get<Image>()->raycastTarget = false;
    EXPECT_EQ(interface.HitAt({100, 100}), &list);
    key.Get<Image>()->raycastTarget = true;
    key.Place().SetLocalScale({0, 0, 1});
    EXPECT_EQ(interface.HitAt({100, 100}), &list);
    list.Get<Image>()->SetEnabled(false);
    EXPECT_EQ(interface.HitAt({300, 300}), nullptr);
    list.Place().SetLocalScale({0.5f, 0.5f, 1});
    key.Place().SetLocalScale({1, 1, 1});
    // At half scale the key's offset of -100 from the list's centre shrinks to -50, which moves
    // its centre from 100 to 150.
    EXPECT_EQ(interface.HitAt({150, 150}), &key) << "scaled with its parent";
}

// A button that is off holds back its own signal, but the click still ends at the key and doesn't
// reach the list.
TEST_F(PointerRules, AButtonThatIsOffStillCatchesClicks) {
    Button& button = key.Add<Button>();
    button.clicked.Add([&] { log.push_back("clicked"); });
    Listen(key, {PointerAction::Click});
    Listen(list, {PointerAction::Click});
    Tap({100, 100});
    EXPECT_THAT(Log(), ElementsAre("clicked", "key click"));
    button.interactable = false;
    Tap({100, 100});
    EXPECT_THAT(Log(), ElementsAre("key click"));
}
