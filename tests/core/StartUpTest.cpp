/*
 * Takes StartUp through single states of the start and checks the request sent, the next state and
 * the tip shown. Do is told a state and leaves the next one in the global status, which the
 * fixture reaches through a reference. The test server answers as each case prescribes, and tips
 * travel through News to the tip panel, where Tip reads them. StartUp remembers what it has
 * already asked and sent, so it matters whether a test keeps one or makes a new one.
 */
#include "game/core/scene/StartUp.h"

#include "game/core/screens/Notices.h"
#include "game/net/WWWMgr.h"
#include "game/net/scene/LoggerMono.h"
#include "game/records/GameNews.h"
#include "tests/core/StartedGame.h"

namespace game {
namespace {

using enum GameStatus;
using enum MsgType;

class StartUpTest : public StartedGame {
protected:
    StartUpTest() {
        WWWMgr::SetMsgParser(std::make_shared<AESEncryptedMessageParser>());
        status = GS_GETSERVERLIST;
        startUp.Do(status);
        UIManager::Inst().HideAllUIPanels();
        UIManager& ui = UIManager::Inst();
        // Tips are only announced by News. This listener brings them to the panel that Tip looks
        // at.
        News().Tip.Add(*ui.tipPanel, [&ui](const std::string& tip) { ui.ShowTipPanel(true, tip); });
    }

    static std::string Tip() {
        const UITipPanel& tip = *UIManager::Inst().tipPanel;
        // A hidden panel may still hold its last text, so it counts as no tip.
        return tip.Owner()->ActiveSelf() ? tip.Tip() : "";
    }

    StartUp startUp;
};

MessageWithType Result(int code, std::string message = "") {
    BaseResMessage result;
    result.ErrorCode = code;
    result.ErrorMessage = std::move(message);
    return result;
}

MessageWithType Update(bool shouldUpdate) {
    CheckUpdateResMessage update;
    update.ShouldUpdate = shouldUpdate;
    return update;
}

TEST_F(StartUpTest, GoesOnAsTheServerAnswers) {
    // Known error codes have a text of their own. The unknown -999 shows the server's message or,
    // if that is empty, the number itself. An answer of another type, such as an update for a
    // status check, leaves the state and shows nothing. Errors from the log upload and the
    // bulletin don't stop the start.
    const struct {
        GameStatus now;
        MsgType request;
        MessageWithType reply;
        GameStatus next;
        std::string tip;
    } cases[] = {
        {GS_CHECKSERVERSTATUS, MT_CHECK_SERVER_STATUS_REQ, Result(ERR_OK), GS_SELECTZONE, ""},
        {GS_CHECKSERVERSTATUS, MT_CHECK_SERVER_STATUS_REQ, Result(ERR_SERVER_STOPPED), GS_CHECKSERVERSTATUS,
         Localization::TEXT_SERVERSTOPPED()},
        {GS_CHECKSERVERSTATUS, MT_CHECK_SERVER_STATUS_REQ, Result(ERR_SERVER_MAINTAINING), GS_CHECKSERVERSTATUS,
         Localization::TEXT_SERVERMAINTAINING()},
        {GS_CHECKSERVERSTATUS, MT_CHECK_SERVER_STATUS_REQ, Result(-999, "Out for lunch"), GS_CHECKSERVERSTATUS,
         "Out for lunch"},
        {GS_CHECKSERVERSTATUS, MT_CHECK_SERVER_STATUS_REQ, Result(-999), GS_CHECKSERVERSTATUS, "-999"},
        {GS_CHECKSERVERSTATUS, MT_CHECK_SERVER_STATUS_REQ, Update(false), GS_CHECKSERVERSTATUS, ""},
        {GS_UPLOADLOG, MT_UPLOAD_LOG_REQ, Result(ERR_DB_ERROR), GS_CHECKUPDATE, ""},
        {GS_CHECKUPDATE, MT_CHECK_UPDATE_REQ, Update(false), GS_CONNECTSERVER, ""},
        {GS_CHECKUPDATE, MT_CHECK_UPDATE_REQ, Update(true), GS_CHECKUPDATE, ""},
        {GS_CHECKUPDATE, MT_CHECK_UPDATE_REQ, Result(-999), GS_CHECKUPDATE, "-999"},
        {GS_CONNECTSERVER, MT_CHECK_BULLETIN_REQ, Result(ERR_DB_ERROR), GS_REGISTERORLOGIN, ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << "state " << int(c.now) << ", reply " << ToJson(c.reply.message));
        // A used StartUp would not ask for an update or send the log a second time, and later
        // cases would miss their request.
        startUp = StartUp();
        UIManager::Inst().ShowTipPanel(false);
        // Gives GS_UPLOADLOG something to send.
        LoggerMono::errorLog = "[Error] the lamp went out";
        server.Answer(c.request, c.reply);
        status = c.now;
        startUp.Do(status);
        EXPECT_EQ(server.TakeLastRequest(), c.request);
        EXPECT_EQ(status, c.next);
        EXPECT_EQ(Tip(), c.tip);
    }
}

TEST_F(StartUpTest, TriesAgainUntilTheServerIsThere) {
    for (const auto& [state, next] :
         {std::pair(GS_CHECKSERVERSTATUS, GS_SELECTZONE), std::pair(GS_CHECKUPDATE, GS_CONNECTSERVER)}) {
        status = state;
        server.Suffer(Fault::ErrorStatus);
        startUp.Do(status);
        EXPECT_EQ(status, state);
        EXPECT_EQ(Tip(), WWWMgr::ErrMsg());
        server.Suffer(Fault::None);
        // The same StartUp does the same state again. A request that failed must not count as
        // asked, or GS_CHECKUPDATE would stay where it is.
        startUp.Do(status);
        EXPECT_EQ(status, next);
    }
}

TEST_F(StartUpTest, AsksForAnUpdateOnceAndSendsAnOldLogOnce) {
    LoggerMono::errorLog = "[Error] the lamp went out";
    server.Answer(MT_CHECK_UPDATE_REQ, Update(true));
    for (const GameStatus state : {GS_UPLOADLOG, GS_CHECKUPDATE}) startUp.Do(state);
    // Takes away the request of the first round, so that MT_NONE below means the second round sent
    // nothing.
    server.TakeLastRequest();
    for (const GameStatus state : {GS_UPLOADLOG, GS_CHECKUPDATE}) startUp.Do(state);
    EXPECT_EQ(server.TakeLastRequest(), MT_NONE);
}

} // namespace
} // namespace game
