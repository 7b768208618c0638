#pragma once

#include "game/designdata/TextFilter.h"
#include "game/net/ServiceMessages.h"
#include "game/records/Avatar.h"
#include "game/records/Battle.h"

// The process-wide state that is not saved: the application state, the server, the login reply, and look-ups built from
// the design tables.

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

    /// Setting it changes the state, whose handler runs in the next frame.
    GameStatus status = GameStatus::GS_START;
    /// Returns true while a role is on a floor: not on the role screen, nor between two floors.
    bool InPlay() const { return status == GameStatus::GS_WAITINGROOM || status == GameStatus::GS_MAZE; }

    std::vector<IPPort> serverList;
    std::string curIP;
    int curPort = 0;
    /// The manager of the persistent TCP connection, or null.
    Ref<NetMgr> netMgr;

    std::shared_ptr<RegisterOrLoginResMessage> userData;
    /// Whether the first floor after login is restored from the saved game.
    bool shoulLoadSave = false;

    // The catalogues of avatar parts. Null until they are loaded.

    std::shared_ptr<AvatarResourceConfigs> avatarConfigs;
    std::shared_ptr<AvatarAttachmentTransformsConfigs> avatarTransforms;
    bool LoadAvatarConfigs();
    bool LoadAvatarTransforms();

    /// The avatar that windows show for the current role, and the camera that renders it.
    Ref<Camera> projectionCamera;
    Ref<AvatarControl> projectionAvatarControl;
    void FindProjection();
    /// Dresses the projection avatar as the role in that slot.
    void ResetProjectionAvatar(const AvatarAttachmentAttributes& data, int roleIdx, bool hideInvisibleSlots);

    struct BuffInfo {
        std::string BuffName;
        std::string BUffInfro;
        std::shared_ptr<const Sprite> BuffIcon;
    };
    std::map<BuffInfoName, BuffInfo> buffIcons;
    void LoadBuffIcons();

    /// Returns the map files of each floor.
    MapFileNameList& Maps();
    std::map<int, int> mapRandomRecord;

    TextFilter textFilter;
    void LoadTextFilter() { textFilter.LoadFilter(); }

    /// Returns the number of diamonds for each product ID of the store.
    const std::map<std::string, int>& IAPInfoDict();

private:
    void LoadMapNames();
    void LoadIAPInfo();

    std::shared_ptr<MapFileNameList> maps_;
    std::map<std::string, int> iapInfoDict_;
};

} // namespace game
