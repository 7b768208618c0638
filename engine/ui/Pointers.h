#pragma once

#include "engine/ui/Pointer.h"

#include <functional>
#include <optional>
#include <vector>

namespace engine {

/// A press, for components that don't listen to events but look at the pointers once a frame.
struct PolledPress {
    glm::vec2 position{0};
    /// True in the frame in which the pointer went down.
    bool isNew = false;
    /// True if it went down on a graphic that catches pointers.
    bool beganOnInterface = false;
};

/// Tracks each pointer from press to release, and sends its events to the objects.
class Pointers {
public:
    /// Returns the object of the topmost graphic at a screen position, or null.
    using Hit = std::function<Object*(glm::vec2 position)>;

    explicit Pointers(Hit hit) : hit_(std::move(hit)) {}

    void BeginFrame();
    /// Returns the object that was hit, or null.
    Object* Down(int pointer, glm::vec2 position);
    void Move(int pointer, glm::vec2 position);
    void Up(int pointer, glm::vec2 position);
    /// Ends all presses with Up and EndDrag, but without a click or a drop.
    void CancelAll();
    /// Counts the next click of a double tap as one too many, also if its first one has hit the same object.
    void ForgetClickTarget() {
        if (lastClick_) lastClick_->target = nullptr;
    }

    /// Returns the position of the last pointer event.
    glm::vec2 Position() const { return last_; }
    /// Returns nothing unless that pointer is down.
    std::optional<glm::vec2> Position(int pointer) const;
    /// Returns the press of the pointer that has been down longest, or nothing if none is down. A press that ended in
    /// the frame in which it began is still returned in that frame, so that polling misses none.
    std::optional<PolledPress> FirstPress() const;

private:
    struct Press {
        int pointer;
        glm::vec2 start;
        glm::vec2 position;
        double startTime;
        Ref<Object> up;
        Ref<Object> click;
        Ref<Object> drag;
        bool beganOnInterface;
        bool isNew = true;
        bool dragging = false;
    };

    struct PastClick {
        Ref<Object> target;
        glm::vec2 position{0};
        double time = 0;
    };

    Press* Find(int pointer);
    /// Returns whether a tap is the second of a double tap whose first one has uncovered or opened something there. It
    /// was meant for what lay there before, and must not confirm or buy what the player hasn't seen. That holds however
    /// long the finger stays down, and also for a finger that was already down at the first click.
    bool IsTapTooMany(const Press& press) const;
    static void Dispatch(Object* object, PointerAction action, const Press& press);

    Hit hit_;
    std::vector<Press> presses_;
    /// A press that began and ended in this frame.
    std::optional<Press> shortPress_;
    std::optional<PastClick> lastClick_;
    glm::vec2 last_{0};
};

} // namespace engine
