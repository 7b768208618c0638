#pragma once

#include "engine/app/Tour.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace engine {

struct TourPlan {
    /// The folder for the pictures, and for each tour's whole log.
    std::filesystem::path pictures;
    /// The scene in which a tour begins unless it opens another.
    std::string firstScene;
    /// Only tours whose names contain one of these are played, or all if it is empty. Each has to match some tour.
    std::vector<std::string> names;
    /// Adds the steps that only the game knows. Called at each start of the game, in its process.
    std::function<void(Tour&)> addSteps = nullptr;
    /// The width of the screen, which is always 720 high.
    int width = 1280;
    /// The language of the device.
    std::string locale = "zh_CN.UTF-8";
};

/// Plays tours of the package side by side: as many as the environment variable TOUR_JOBS says, or one for every
/// two processors. Prints a line for each, and the end of its log if it fails. Returns false if one fails.
///
/// Each tour has an empty data folder of its own, and its clocks follow game time, so it gives the same pictures
/// every time. The step `restart` ends the game's process and starts another on the same folder.
bool PlayTours(const TourPlan& plan);

} // namespace engine
