#pragma once

#include "engine/base/Event.h"

#include <memory>

namespace game {

/// Plays the film behind the login screen, and raises these events. The game ships without a film, so this base class
/// does nothing, and the screen keeps its still picture.
class FilmService {
public:
    virtual ~FilmService() = default;

    Event<> ready, firstFrameReady, ended, resized;
    /// Passes an error code and a second one with details.
    Event<int, int> failed;

    static FilmService& Current();
    /// Passing null restores the service that does nothing. Call it before the login screen starts.
    static void Use(std::shared_ptr<FilmService> service);
};

} // namespace game
