#pragma once

#include "engine/ui/Pointer.h"

#include <functional>
#include <optional>
#include <vector>

namespace engine {

/// Tracks each pointer from press to release, and sends its events to the objects.
class Pointers {
public:
    /// Returns the object of the topmost graphic at a screen position, or null.
    using Hit = std::function<Object*(glm::vec2 position)>;

    explicit Pointers(Hit hit) : hit_(std::move(hit)) {}

    /// Returns the object that was hit, or null.
    Object* Down(int pointer, glm::vec2 position);
    void Move(int pointer, glm::vec2 position);
    void Up(int pointer, glm::vec2 position);
    /// Ends all presses with Up and EndDrag, but without a click or a drop.
    void CancelAll();

    /// Returns the position of the last pointer event.
    glm::vec2 Position() const { return last_; }
    /// Returns nothing unless that pointer is down.
    std::optional<glm::vec2> Position(int pointer) const;
    /// Returns the position of the pointer that has been down longest, or nothing if none is down.
    std::optional<glm::vec2> FirstPosition() const;

private:
    struct Press {
        int pointer;
        glm::vec2 start;
        glm::vec2 position;
        Ref<Object> up;
        Ref<Object> click;
        Ref<Object> drag;
        bool dragging = false;
    };

    Press* Find(int pointer);
    static void Dispatch(Object* object, PointerAction action, const Press& press);

    Hit hit_;
    std::vector<Press> presses_;
    glm::vec2 last_{0};
};

} // namespace engine
