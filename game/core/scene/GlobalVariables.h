#pragma once

#include "game/designdata/TextFilter.h"
#include "game/net/ServiceMessages.h"
#include "game/records/Avatar.h"
#include "game/records/Battle.h"

// What the running game knows and the saved game doesn't hold: how far start-up has come, the server, the
// login reply, and lookups made from the design tables.

namespace engine {
class Camera;
class Sprite;
} // namespace engine

namespace game {

class AvatarControl;
class MapFileNameList;
class NetMgr;
struct AvatarAttachmentTransformsConfigs;
struct AvatarResourceConfigs;

/// What the application is doing. Start-up goes through the states from GS_START to GS_REGISTERORLOGIN, but
/// gets the server list before it checks the server.
enum class GameStatus : int {
    GS_START,
    GS_LOADING,
    GS_CHECKSERVERSTATUS,
    GS_GETSERVERLIST,
    GS_SELECTZONE,
    GS_UPLOADLOG,
    GS_CHECKUPDATE,
    GS_CONNECTSERVER,
    GS_CONNECTIONLOST,
    GS_REGISTERORLOGIN,
    GS_CREATENAME = 11,
    GS_ROLEMANAGEMENT,
    GS_INIT,
    GS_INITROLE,
    GS_INITLEVEL,
    /// In play: in the hall, and on every other floor.
    GS_WAITINGROOM,
    GS_MAZE,
};
ENUM_NAMES(GameStatus, GS_START, GS_LOADING, GS_CHECKSERVERSTATUS, GS_GETSERVERLIST, GS_SELECTZONE, GS_UPLOADLOG,
           GS_CHECKUPDATE, GS_CONNECTSERVER, GS_CONNECTIONLOST, GS_REGISTERORLOGIN, GS_CREATENAME, GS_ROLEMANAGEMENT,
           GS_INIT, GS_INITROLE, GS_INITLEVEL, GS_WAITINGROOM, GS_MAZE)

class GlobalVariables {
public:
    static GlobalVariables& Instance();

    /// Whoever writes it moves the game on: the next frame does what the new state asks for.
    GameStatus status = GameStatus::GS_START;

    std::vector<IPPort> serverList;
    std::string curIP;
    int curPort = 0;
    /// The one that keeps the lasting connection; none where there is none.
    Ref<NetMgr> netMgr;

    std::shared_ptr<RegisterOrLoginResMessage> userData;
    /// The first floor after login is to be built again as it was saved.
    bool shoulLoadSave = false;

    // How characters are dressed. None where the package has no figures.

    std::shared_ptr<AvatarResourceConfigs> avatarConfigs;
    std::shared_ptr<AvatarAttachmentTransformsConfigs> avatarTransforms;
    bool LoadAvatarConfigs();
    bool LoadAvatarTransforms();

    /// The figure of the current role as windows show it, and the camera that draws it for them.
    Ref<Camera> projectionCamera;
    Ref<AvatarControl> projectionAvatarControl;
    void FindProjection();
    /// Dresses that figure for a role slot.
    void ResetProjectionAvatar(const AvatarAttachmentAttributes& data, int roleIdx, bool hideInvisibleSlots);

    struct BuffInfo {
        std::string BuffName;
        std::string BUffInfro;
        std::shared_ptr<const Sprite> BuffIcon;
    };
    std::map<BuffInfoName, BuffInfo> buffIcons;
    void LoadBuffIcons();

    /// Which map files each floor has, and which was taken last, by floor.
    MapFileNameList& Maps();
    std::map<int, int> mapRandomRecord;

    TextFilter textFilter;

    /// How many diamonds a product of the store gives.
    const std::map<std::string, int>& IAPInfoDict();

private:
    std::shared_ptr<MapFileNameList> maps_;
    std::map<std::string, int> iapInfoDict_;
};

} // namespace game
