#include "game/core/save/SaveFile.h"

#include "benchmarks/common/Limits.h"
#include "game/net/Cipher.h"
#include "tests/base/TestFolder.h"
#include "tests/records/FullSavedGame.h"

// Writing the largest saved game to its file, ciphered and flushed to the disk, and reading it. The game
// saves while somebody plays, so each must stay below one frame of 22 ms.

using namespace game;

namespace {

struct SaveFile {
    SaveFile() {
        KeyGenerator::SetKey("0123456789abcdef");
        GiveItemRows();
        GameProgressData::Install(FullSavedGame());
        SaveToUserSaveFile(7);
    }
    ~SaveFile() { GameProgressData::Install(nullptr); }

    TestFolder folder;
};

void WriteSaveFile(benchmark::State& state) {
    const SaveFile file;
    for (auto _ : state)
        if (!SaveToUserSaveFile(7)) state.SkipWithError("not written");
    AtMostMilliseconds(state, 22);
}
BENCHMARK(WriteSaveFile);

void ReadSaveFile(benchmark::State& state) {
    const SaveFile file;
    for (auto _ : state)
        if (!LoadFromUserSaveFile(7)) state.SkipWithError("not read");
    AtMostMilliseconds(state, 22);
}
BENCHMARK(ReadSaveFile);

} // namespace
