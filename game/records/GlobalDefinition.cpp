/*
 * Packs IDs into a grid cell's word and takes them out again, using one table that pairs each tag
 * with the place of its ID.
 */
#include "game/records/GlobalDefinition.h"

namespace game {
namespace {

struct IDField {
    CellWord tag;
    CellWord mask;
    int shift;
};

constexpr IDField kFields[] = {{ROOM_TAG, ROOM_MASK, ROOM_SHIFT},
                               {DOOR_TAG, DOOR_MASK, DOOR_SHIFT},
                               {PLACEHOLDER_TAG, PLACEHOLDER_MASK, PLACEHOLDER_SHIFT}};

const IDField* FindField(CellWord tag) {
    for (const IDField& field : kFields)
        if (field.tag == tag) return &field;
    return nullptr;
}

} // namespace

int GlobalDefinition::GetID(CellWord cell, CellWord tag) {
    const IDField* field = FindField(tag);
    // No stored ID can be mistaken for -1, as the field holds 0 to 65535.
    return field ? int((cell & field->mask) >> field->shift) : -1;
}

void GlobalDefinition::SetID(CellWord& cell, CellWord tag, int id) {
    cell |= tag;
    // Old bits stay: writing 5 over 2 gives 7.
    if (const IDField* field = FindField(tag)) cell |= CellWord(id) << field->shift;
}

void GlobalDefinition::ClearTag(CellWord& cell, CellWord tag) {
    if (const IDField* field = FindField(tag)) cell &= ~(tag | field->mask);
}

} // namespace game
