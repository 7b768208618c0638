/*
 * Covers how references and events behave when objects vanish at awkward moments. A Ref turns null
 * with its target, and a raise keeps its starting list of listeners but still skips those whose
 * owner is destroyed.
 */
#include "engine/base/Event.h"

#include <gtest/gtest.h>

#include <optional>
#include <string>

using namespace engine;

namespace {

struct Thing : Tracked {
    bool destroyed = false;
    bool Destroyed() const override { return destroyed; }
};

} // namespace

TEST(Ref, ReadsAsNoneOnceItsTargetIsGone) {
    auto thing = std::make_unique<Thing>();
    Ref<Thing> ref = thing.get();
    const Ref<Thing> other = ref;
    // Refs to the original do not carry over to the copy, which can be a target itself later.
    const Thing copy = *thing;
    thing->destroyed = true;
    EXPECT_EQ(ref, thing.get());
    thing.reset();
    EXPECT_EQ(ref, nullptr);
    EXPECT_EQ(other, nullptr);
    ref = const_cast<Thing*>(&copy);
    EXPECT_EQ(ref, &copy);
}

TEST(Event, ARaiseGoesByTheListOfItsStart) {
    std::string calls;
    Thing hidden, destroyed;
    std::optional<Event<int>> event(std::in_place);
    const ListenerId first = event->Add([&](int number) {
        calls += "a" + std::to_string(number);
        // Added during the raise, so it is absent from the result.
        event->Add([&](int) { calls += "late"; });
        destroyed.destroyed = true;
    });
    event->Add(destroyed, [&](int) { calls += "never"; });
    event->Add(hidden, [&](int) { calls += "b"; });
    event->Add([&](int) {
        // Destroys the event while it is being raised. The closure still uses its capture
        // afterwards and "d" still runs, so the listeners must outlive the event.
        event.reset();
        calls += "c";
    });
    event->Add([&](int) { calls += "d"; });
    event->Remove(first + 100);
    event->Raise(1);
    EXPECT_EQ(calls, "a1bcd");
}
