#pragma once

#include "engine/compiler/Look.h"

// The short form in which templates place a rectangle in its parent:
//
//     rect: fill                                          all of the parent
//     rect: {left: 16, top: 16, size: [300, 40]}          16 units inside the upper left corner
//     rect: {left: 16, right: 16, bottom: 0, height: 40}  as wide as the parent, but for 16 units
//     rect: {y: 30, width: 200}                           centred, 30 higher, as high as its content
//
// Without left and right it is centred across, x away from the middle; without top and bottom likewise.

namespace engine {

/// Applies an override to a part's rectangle. If the override names a side, x or y, it replaces the part's placement on
/// that axis; a width or a height alone keeps it.
void ChangeRect(Source& rect, const Source& change);

/// Returns the fields of the RectTransform.
Json RectToJson(const Source& rect, const Look& look);

} // namespace engine
