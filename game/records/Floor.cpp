/*
 * Builds a readable dump of a floor's map for the log. The level's text starts with its own values
 * and then appends the rooms, doors and placeholders, each list under a heading with its size.
 */
#include "game/records/Floor.h"

#include "engine/base/Text.h"

namespace game {

// Texts for the log.

template <class T> static std::string ListText(std::string_view name, const std::vector<T>& list) {
    std::string text = Format("{0}: Size:{1}\n", name, list.size());
    for (const T& element : list) text += element.ToString();
    return text;
}

std::string LevelData::ToString() const {
    return Format("CellSizeX:{0}, CellSizeY:{1}, Theme:{2}\n", cellSizeX, cellSizeY, theme) +
           ListText("RoomParams", roomParams) + ListText("DoorParams", doorParams) +
           ListText("PlaceholderParams", placeholderParams);
}

std::string RoomParam::ToString() const {
    return Format("RoomParam: ID:{0}, Size:{1}, CellX:{2}, CellY:{3}\n", id, size, cellX, cellY);
}

// The type is printed as its stored number, not as a DoorType name.
std::string DoorParam::ToString() const {
    return Format("DoorParam: ID:{0}, IsOpposite:{1}, RoomID1:{2}, RoomID2:{3}, Room1CellX:{4}, Room1CellY:{5}, "
                  "Room2CellX:{6}, Room2CellY:{7}， Type:{8}\n",
                  id, isOpposite ? "True" : "False", roomId1, roomId2, room1CellX, room1CellY, room2CellX, room2CellY,
                  type);
}

std::string PlaceholderParam::ToString() const {
    return Format("PlaceholderParam: ID:{0}, RoomID:{1}, X:{2}, Y:{3}, BorderLength:{4}, Type:{5}, SubType:{6}\n", id,
                  roomId, x, y, borderLength, type, subType);
}

} // namespace game
