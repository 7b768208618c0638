#pragma once

#include "engine/ui/Pointer.h"

#include <functional>
#include <optional>
#include <vector>

namespace engine {

/// Follows each pointer from its going down to its coming up and tells the objects what it does.
class Pointers {
public:
    /// Finds the object of the topmost graphic at a place on the screen, or none.
    using Hit = std::function<Object*(glm::vec2 position)>;

    explicit Pointers(Hit hit) : hit_(std::move(hit)) {}

    /// Gives the object that was hit, or none.
    Object* Down(int pointer, glm::vec2 position);
    void Move(int pointer, glm::vec2 position);
    void Up(int pointer, glm::vec2 position);
    /// Ends all presses with Up and EndDrag, but without a click or a drop.
    void CancelAll();

    /// Where the pointer is that did something last.
    glm::vec2 Position() const { return last_; }
    /// None while that pointer isn't down.
    std::optional<glm::vec2> Position(int pointer) const;
    /// Of the one that has been down longest. None while none is down.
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
    static void Tell(Object* object, PointerAction action, const Press& press);

    Hit hit_;
    std::vector<Press> presses_;
    glm::vec2 last_{0};
};

} // namespace engine
