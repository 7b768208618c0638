/*
 * Turns text drawings of floors into LevelData, checks them and puts them into the package as
 * JSON. Drawing validates the outline in its constructor; Read then finds rooms, doors and things
 * in that order, because doors and things refer to the rooms found before. MakeMaps runs this for
 * each map file and gathers the mistakes, so that one run shows them together. CheckThings is a
 * separate, later pass over the same folder, which looks for the table row and the template behind
 * each kind that the files name.
 */
#include "game/compiler/maps/MapCompiler.h"

#include "engine/base/Text.h"
#include "engine/compiler/Problems.h"
#include "game/compiler/maps/Fairness.h"
#include "game/core/resources/ResManager.h"
#include "game/designdata/CBinaryDesignDataReader.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/MapFaults.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <set>

// A cell is 17 letters by 9 lines of the text drawing: its left wall and its front wall, then the room. The drawing is
// read cell by cell, and each thing in it is looked up by its letter.

namespace game {

namespace {

constexpr int kLettersPerCell = 17;
constexpr int kLinesPerCell = 9;
constexpr char kWall = '#';

/// Returns the kind that words like "Building Elevator" name, if there is one.
std::optional<DesignKind> FindKind(const Source& meaning) {
    // "Building Elevator" is looked up as "Building_Elevator_ID". Any other number of words, such
    // as a theme's number, names no kind.
    const std::vector<std::string> words = Split(meaning.text, ' ');
    return words.size() == 2 ? FindDesignKind(words[0] + "_" + words[1] + "_ID") : std::nullopt;
}

// Reads one map. It keeps pointers into both sources, so they must outlive it, and Read may run
// only once, since it appends to map_.
class Drawing {
public:
    Drawing(const Source& drawing, const Source& common) : common_(common) {
        drawing.ExpectMap("a map");
        const Source* floor = drawing.Find("floor");
        if (!floor) drawing.Fail("a map needs a drawing: \"floor: |\"");
        // Set before the first check of a line, since FailAt counts from the place of this text.
        floor_ = floor;
        own_ = drawing.Find("things");
        for (const std::string& line : Split(floor->text, '\n'))
            if (!line.empty()) lines_.push_back(line);
        width_ = lines_.empty() ? 0 : int(lines_[0].size());
        for (std::size_t i = 0; i < lines_.size(); ++i)
            if (int(lines_[i].size()) != width_) FailAt(i, "this line is not as long as the first");
        // Two cells by one are 2 * 17 + 1 = 35 letters and 9 + 1 = 10 lines. An empty drawing has
        // width 0 and fails here, before anything looks into its lines. Width 1 leaves the right
        // remainder but holds no cell, so it is excluded by name.
        if (width_ % kLettersPerCell != 1 || lines_.size() % kLinesPerCell != 1 || width_ == 1)
            floor->Fail("a map is 17 letters wide and 9 lines high for each cell, and one more for the last wall");
        // The last letter of a line and the first line belong to no cell, so nothing later would
        // look at them. An opening in the left or front wall of the map comes up in AddDoor, which
        // finds no room beyond it.
        for (std::size_t i = 0; i < lines_.size(); ++i)
            if (lines_[i].back() != kWall || (i == 0 && lines_[i].find_first_not_of(kWall) != std::string::npos))
                FailAt(i, "there must be wall around the map");
        const Source* theme = drawing.Find("theme");
        // A theme that isn't a number becomes 0, while a missing one is 1.
        map_.theme = theme ? ParseNumber<unsigned>(theme->text).value_or(0) : 1;
    }

    LevelData Read() {
        // The division drops the last wall: 35 letters give 2 cells.
        map_.cellSizeX = unsigned(width_ / kLettersPerCell);
        map_.cellSizeY = unsigned(lines_.size() / kLinesPerCell);
        roomAt_.assign(map_.cellSizeX * map_.cellSizeY, kNoRoom);
        ReadRooms();
        ReadDoors();
        ReadThings();
        return map_;
    }

private:
    static constexpr int kNoRoom = -1;

    [[noreturn]] void FailAt(std::size_t line, const std::string& problem) const {
        SourcePlace place = floor_->place;
        // The drawing starts on the line below "floor: |", hence one more.
        place.line += int(line) + 1;
        throw ContentError(place, problem);
    }

    // The drawing's first line is the back of the floor, but the map's first row is its front.

    std::size_t LineOf(int row, int lineInCell) const {
        // With 10 lines, row 0 has its front wall at index 9 and its last line of room at index 1;
        // index 0 is the wall at the back.
        return lines_.size() - 1 - std::size_t(row * kLinesPerCell + lineInCell);
    }
    /// Line 0 of a cell is its front wall, letter 0 its left wall.
    char At(int cellX, int cellY, int letter, int line) const {
        return lines_[LineOf(cellY, line)][std::size_t(cellX * kLettersPerCell + letter)];
    }
    int& RoomAt(int cellX, int cellY) { return roomAt_[std::size_t(cellY) * map_.cellSizeX + cellX]; }

    // One letter other than wall among the 16 by 8 inside is enough, so a room must not be filled
    // with # completely.
    bool IsRoom(int cellX, int cellY) const {
        for (int line = 1; line < kLinesPerCell; ++line)
            for (int letter = 1; letter < kLettersPerCell; ++letter)
                if (At(cellX, cellY, letter, line) != kWall) return true;
        return false;
    }
    // All 8 letters must be free of wall. A door leaves some wall standing beside it, and so keeps
    // two rooms apart.
    bool IsOpenOnTheLeft(int cellX, int cellY) const {
        for (int line = 1; line < kLinesPerCell; ++line)
            if (At(cellX, cellY, 0, line) == kWall) return false;
        return true;
    }

    void ReadRooms() {
        for (int y = 0; y < int(map_.cellSizeY); ++y)
            for (int x = 0; x < int(map_.cellSizeX); ++x) {
                if (!IsRoom(x, y)) continue;
                // Cells are visited from left to right, so if the left neighbour is a room, it is
                // the last one added, and back() is the room to extend. Rooms grow only sideways,
                // never into the next row.
                const bool goesOn = x > 0 && RoomAt(x - 1, y) != kNoRoom && IsOpenOnTheLeft(x, y);
                if (goesOn)
                    ++map_.roomParams.back().size;
                else
                    map_.roomParams.push_back({unsigned(map_.roomParams.size()), 1, unsigned(x), unsigned(y)});
                // An id is also the room's index in roomParams, which lets other code look a room
                // up by its id.
                RoomAt(x, y) = int(map_.roomParams.back().id);
            }
    }

    void ReadDoors() {
        for (int y = 0; y < int(map_.cellSizeY); ++y)
            for (int x = 0; x < int(map_.cellSizeX); ++x) {
                // A door is several letters long, but the first one stands for all of it; the
                // break keeps the rest from adding more doors.
                for (int letter = 1; letter < kLettersPerCell; ++letter)
                    if (AddDoor(x, y, At(x, y, letter, 0), true, LineOf(y, 0))) break;
                // Inside one room the left wall is open, and its letters are floor or things, not
                // doors. Two solid cells also have equal values, but the wall between them is
                // still read, so that a door there is reported.
                if (x > 0 && RoomAt(x, y) != kNoRoom && RoomAt(x, y) == RoomAt(x - 1, y)) continue;
                for (int line = 1; line < kLinesPerCell; ++line)
                    if (AddDoor(x, y, At(x, y, 0, line), false, LineOf(y, line))) break;
            }
    }

    /// Adds the door that a letter in a cell's front or left wall stands for. Returns false if the letter is a wall.
    bool AddDoor(int x, int y, char letter, bool isOpposite, std::size_t line) {
        if (letter == kWall) return false;
        constexpr std::string_view kinds = "DEGP";
        // The position becomes the door's type, so the order of the letters must match DoorType: D
        // is 0 and P is 3.
        const std::size_t type = kinds.find(letter);
        if (type == kinds.npos)
            FailAt(line, Format("\"{0}\" is no door; doors are D, E, G and P", std::string(1, letter)));
        // The other room lies in front of the cell or to its left. It is stored as the first room,
        // so the second always has the higher row or column.
        const int otherX = isOpposite ? x : x - 1, otherY = isOpposite ? y - 1 : y;
        if (otherX < 0 || otherY < 0 || RoomAt(x, y) == kNoRoom || RoomAt(otherX, otherY) == kNoRoom)
            FailAt(line, "this door leads out of the rooms");
        map_.doorParams.push_back({unsigned(map_.doorParams.size()), isOpposite, unsigned(RoomAt(otherX, otherY)),
                                   unsigned(RoomAt(x, y)), unsigned(otherX), unsigned(otherY), unsigned(x), unsigned(y),
                                   unsigned(type)});
        return true;
    }

    /// Reads the things of each room line by line from the front, so each is first met at its front left corner.
    void ReadThings() {
        for (const RoomParam& room : map_.roomParams) {
            // Letters already covered by a thing, counted from the room's left wall. Without this,
            // the second letter of "11" would start another thing.
            std::set<std::pair<int, int>> taken;
            for (int line = 1; line < kLinesPerCell; ++line)
                for (int letter = 1; letter < int(room.size) * kLettersPerCell; ++letter) {
                    const char symbol = At(int(room.cellX), int(room.cellY), letter, line);
                    if (symbol == ' ' || taken.contains({letter, line})) continue;
                    AddThing(room, symbol, letter, line, taken);
                }
        }
    }

    void AddThing(const RoomParam& room, char symbol, int letter, int line, std::set<std::pair<int, int>>& taken) {
        const std::size_t place = LineOf(int(room.cellY), line);
        // The limits come first, so a thing never goes on through the wall into the next room.
        const auto isHere = [&](int x, int y) {
            return x < int(room.size) * kLettersPerCell && y < kLinesPerCell &&
                   At(int(room.cellX), int(room.cellY), x, y) == symbol;
        };
        // The width is the run of equal letters, so two things of one kind side by side need a
        // gap: "1111" is one thing of size 4, not two of size 2.
        int size = 0;
        while (isHere(letter + size, line)) ++size;
        // A letter is half a unit wide and a line a unit high, so size 4 takes 2 lines, and size 3
        // is rounded up to 2.
        const int lines = (size + 1) / 2;
        for (int y = line; y < line + lines; ++y)
            for (int x = letter; x < letter + size; ++x) {
                if (!isHere(x, y))
                    FailAt(place, Format("\"{0}\" is drawn {1} letters wide, so it must be {2} lines high",
                                         std::string(1, symbol), size, lines));
                taken.insert({x, y});
            }
        const DesignKind kind = KindOf(symbol, place);
        const bool touchesBack = line + lines == kLinesPerCell;
        map_.placeholderParams.push_back({unsigned(map_.placeholderParams.size()), room.id, unsigned(letter - 1),
                                          unsigned(touchesBack ? RoomDepthInGrid - size : (line - 1) * 2),
                                          unsigned(size), unsigned(kind.category), unsigned(kind.kind)});
    }

    /// Returns what the map's art set puts in place of a common letter, or null.
    const Source* MeaningInTheme(const std::string& letter) const {
        const Source* themes = common_.Find("themes");
        const Source* theme = themes ? themes->Find(std::to_string(map_.theme)) : nullptr;
        return theme ? theme->Find(letter) : nullptr;
    }

    // The map's own letters win over those of its art set, and these over the common ones. A
    // meaning that is found but names no kind is an error, not a reason to look further.
    DesignKind KindOf(char symbol, std::size_t line) const {
        const std::string name(1, symbol);
        const Source* meaning = own_ ? own_->Find(name) : nullptr;
        if (!meaning) meaning = MeaningInTheme(name);
        if (!meaning) meaning = common_.Find(name);
        if (!meaning) FailAt(line, Format("nothing says what \"{0}\" is; name it under \"things\"", name));
        const auto kind = FindKind(*meaning);
        if (!kind) meaning->Fail("expected a category and a kind of the vocabulary, as \"Building Elevator\"");
        return *kind;
    }

    const Source& common_;
    const Source* own_ = nullptr;
    const Source* floor_ = nullptr;
    std::vector<std::string> lines_;
    int width_ = 0;
    LevelData map_;
    /// The room of each cell, row by row.
    std::vector<int> roomAt_;
};

/// Goes through the whole file, since common letters and those of an art set lie at different depths.
void CheckThingsIn(const Source& source, const std::filesystem::path& package, engine::Problems& problems) {
    // Texts that name no kind, like the drawing itself, are passed over below.
    for (const Source::Member& member : source.members) CheckThingsIn(member.value, package, problems);
    const auto kind = FindKind(source);
    if (!kind) return;
    const auto path = ResManager::GetTablePath(kind->id, false, true);
    const std::string needed =
        path ? *path + ".template" : Format("row {0} in {1}", kind->id, ResManager::GetTableName(kind->id));
    if (!path || !std::filesystem::exists(package / needed))
        problems.Add(ContentError(source.place, "there is no " + needed).what());
}

} // namespace

LevelData ReadMapDrawing(const Source& drawing, const Source& common) {
    return Drawing(drawing, common).Read();
}

void MakeMaps(const std::filesystem::path& content, engine::Package& package) {
    const std::filesystem::path folder = content / "maps";
    const auto read = [&](const std::string& file) {
        return Source::Read(folder / file, (content.filename() / "maps" / file).string());
    };
    engine::Problems problems;
    // Read outside Guard: every map needs these letters, so a mistake here ends the run at once.
    const Source common = read("things.yaml");
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        const std::string file = entry.path().filename().string();
        if (file == "things.yaml" || file == "floors.yaml" || entry.path().extension() != ".yaml") continue;
        problems.Guard([&] {
            const Source drawing = read(file);
            const LevelData map = ReadMapDrawing(drawing, common);
            // Only the first fault of a map is reported, and a map with a fault is not written.
            for (const auto& find : {FindMapFault, FindUnfairness})
                if (const std::string fault = find(map); !fault.empty()) drawing.Fail(fault);
            package.Write("Map/" + entry.path().stem().string() + ".txt", ToJson(map));
        });
    }
    problems.Guard([&] { package.Write("AvailableFloors.txt", JsonText(engine::ToJson(read("floors.yaml")))); });
    if (problems.All().empty()) return;
    std::string all;
    for (const std::string& problem : problems.All()) all += (all.empty() ? "" : "\n") + problem;
    throw std::runtime_error(all);
}

void CheckThings(const std::filesystem::path& content, const std::filesystem::path& package,
                 engine::Problems& problems) {
    // The tables must be open before the loop, since CheckThingsIn asks ResManager for the rows of
    // the kinds.
    CBinaryDesignDataReader::Inst().Open(engine::ReadWhole(package / "common/xls-bytes/tables.ddbl"));
    for (const auto& entry : std::filesystem::directory_iterator(content / "maps")) {
        // things.yaml is not left out here, as its common letters name kinds too.
        if (entry.path().extension() != ".yaml") continue;
        const std::filesystem::path shownAs = content.filename() / "maps" / entry.path().filename();
        CheckThingsIn(Source::Read(entry.path(), shownAs.string()), package, problems);
    }
}

} // namespace game
