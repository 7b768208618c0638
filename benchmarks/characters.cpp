#include "benchmarks/common/Limits.h"

#include "engine/scene/World.h"
#include "game/characters/scene/AvatarControl.h"

// People are dressed anew whenever equipment changes and with every step through the looks of a new role, and
// a floor dresses several at once. The figures come from the package that lies beside this program.

using namespace game;

static void DressWithSevenParts(benchmark::State& state) {
    Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
    AvatarResourceConfigs parts;
    const auto transforms = std::make_shared<AvatarAttachmentTransformsConfigs>();
    if (!parts.Load() || !transforms->Load(parts)) return state.SkipWithError("the package holds no people");

    World world;
    Object& figure = world.Create("figure");
    world.Create("skeleton", &figure).Add<RigPlayer>().rig = Resources::Load<Rig>("Rigs/Players/Human");
    AvatarControl& avatar = figure.Add<AvatarControl>();
    avatar.config = transforms;
    const auto first = [](const char* kind, const AvatarResourceAttributes& from) {
        return Format("Rigs/Players/{0}/{1}/", kind, from.Dict.front().ID);
    };
    avatar.data.Skeleton.Path = "Rigs/Players/Skeletons/Female/Yellow/skeleton";
    avatar.data.Hairstyle.Path = first("Hairstyles", parts.Hairstyles);
    avatar.data.Hat.Path = first("Hats", parts.Hats);
    avatar.data.Face.Path = first("Faces", parts.Faces);
    avatar.data.Clothes.Path = first("Clothes", parts.Clothes);
    avatar.data.Trousers.Path = first("Trousers", parts.Trousers);
    avatar.data.Weapon.Path = first("Weapons", parts.Weapons);
    for (auto _ : state)
        if (!avatar.ResetAvatar(true, false, true)) return state.SkipWithError("a part is missing");
    AtMostMilliseconds(state, 0.2);
}
BENCHMARK(DressWithSevenParts);
