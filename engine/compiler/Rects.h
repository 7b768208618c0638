#pragma once

#include "engine/compiler/Look.h"

// Where an object of the interface lies in its parent, in the words that people use:
//
//     rect: fill                                          all of the parent
//     rect: {left: 16, top: 16, size: [300, 40]}          16 units inside the upper left corner
//     rect: {left: 16, right: 16, bottom: 0, height: 40}  as wide as the parent, but for 16 units
//     rect: {y: 30, width: 200}                           centred, 30 higher, as high as its content
//
// Without left and right it is centred across, x away from the middle; without top and bottom likewise.

namespace engine {

/// A part's rectangle and what its user says about it. Where the user says anything about one direction,
/// that replaces the part's place in that direction.
void ChangeRect(Source& rect, const Source& change);

/// The fields of the RectTransform.
Json RectToJson(const Source& rect, const Look& look);

} // namespace engine
