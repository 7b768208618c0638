#pragma once

#include "game/compiler/maps/MapCompiler.h"

namespace game {

/// Compiles a map drawing as in content/maps. S is the start, E the elevator, 1 a monster, x a box and a an apple.
inline LevelData Drawn(const std::string& drawing) {
    const auto word = [](const std::string& text) { return Source::Word(text, {}); };
    Source things, map;
    things.At("S") = word("Player Balancer");
    things.At("E") = word("Building Elevator");
    things.At("1") = word("Monster Monster1Mutants");
    things.At("x") = word("Box TreasureBox");
    things.At("a") = word("Prop AppleFoodProp");
    map.At("floor") = word(drawing);
    return ReadMapDrawing(map, things);
}

} // namespace game
