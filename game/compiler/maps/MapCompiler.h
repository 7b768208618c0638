#pragma once

#include "engine/compiler/Package.h"
#include "engine/compiler/Problems.h"
#include "engine/compiler/Source.h"
#include "game/records/Floor.h"

#include <filesystem>

// Compiles text drawings into map files. A drawing shows a floor from above with the far side on top, as the player
// sees it:
//
//     floor: |
//       ###################################
//       #                #                #     # is wall; a line is a unit high, a letter half a unit wide
//       #          11    #                #     a thing is drawn as large as it is: 11 is a unit by a unit
//       #                #                #
//       #                D                #     a letter in a wall is a door: D opens for everybody, E with
//       #                D                #     the elevator key, G with the box key, P by a puzzle
//       #  SS            #                #
//       #                #                #
//       #                #                #     a room is 16 letters by 8 lines, or several of them side by
//       ###################################     side with no wall between; a cell of # is no room
//
// Beside it, `things` says what the map's own letters are, by category and kind of the vocabulary:
// "1: Monster Monster1Mutants". The letters that mean the same on every map stand in things.yaml.
// `theme` is the number of the art set, 1 if left out; things.yaml can give each set its own furniture.

namespace game {

/// `common` holds the letters of all maps. Throws ContentError.
LevelData ReadMapDrawing(const Source& drawing, const Source& common);

/// Adds the content folder's maps to the package, and the list of the floors that the hall offers. Throws
/// std::runtime_error with all mistakes.
void MakeMaps(const std::filesystem::path& content, engine::Package& package);

/// Reports the things on maps that a floor would leave out, since they have no row or no template. This needs the
/// finished tables and templates, and therefore runs after the package is built.
void CheckThings(const std::filesystem::path& content, const std::filesystem::path& package,
                 engine::Problems& problems);

} // namespace game
