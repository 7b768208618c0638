#pragma once

#include "engine/app/Tour.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace engine {

struct TourPlan {
    /// For the pictures.
    std::filesystem::path pictures;
    /// Where tours begin that name no scene.
    std::string firstScene;
    /// Which ones to play; none for all.
    std::vector<std::string> names;
    /// Adds the steps that only the game knows.
    std::function<void(Tour&, World&)> addSteps = nullptr;
};

/// Plays the tours of the package in order. Each has a process and a data folder of its own, and its clocks
/// follow game time, so that a tour gives the same pictures every time. The folder is empty, or what an
/// earlier tour left: such a tour starts the game again where that one stopped. False when one fails.
bool PlayTours(const TourPlan& plan);

} // namespace engine
