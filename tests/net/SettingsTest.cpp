/*
 * Checks the files that connect a player to a server: the settings with their cipher key, the
 * login token, the user data and the saves. Settings are read from a file, and environment
 * variables can override them. They decide the address, the key and, through ServerFile, which
 * files belong to which server. Each test works in a TestFolder of its own. Environment variables
 * apply to the whole process, so each test that sets them has to unset them again.
 */
#include "engine/base/ReplaceAll.h"
#include "game/core/save/SaveFile.h"
#include "game/net/AccountMessages.h"
#include "game/net/LoginTokenMgr.h"
#include "game/net/ServiceMessages.h"
#include "game/net/WWWMgr.h"
#include "server/Online.h"

#include "tests/base/TestFolder.h"
#include "tests/net/Texts.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace game {
namespace {

using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// None of the bits for the group and for others may be set, so only the owner can open the file.
void ExpectOwnerOnly(const std::filesystem::path& file) {
    EXPECT_EQ(std::filesystem::status(file).permissions() & std::filesystem::perms(0077), std::filesystem::perms::none);
}

TEST(Online, NeedsNoSettings) {
    WWWMgr::timeoutSeconds = 60;
    const TestFolder folder;
    std::string key;
    // The first start finds an empty folder and has to make a key of 16 characters. The second
    // must read the same key back, or files and clients that use the first one would no longer
    // fit. Each Online ends with its round, while the folder stays.
    for (int start = 0; start < 2; ++start) {
        const server::Online online;
        EXPECT_THAT(online.Problem(), IsEmpty());
        WWWMgr::SendRequest(CheckServerStatusReqMessage());
        EXPECT_TRUE(WWWMgr::ResMsg()) << WWWMgr::ErrMsg().value_or("");
        EXPECT_EQ(NetSettings::Current().CipherKey.size(), 16u);
        EXPECT_TRUE(start == 0 || NetSettings::Current().CipherKey == key);
        key = NetSettings::Current().CipherKey;
    }
    ExpectOwnerOnly(folder.Path() / "Settings");
}

TEST(Online, TellsOfDamageThatShowsDuringTheGame) {
    WWWMgr::timeoutSeconds = 60;
    const TestFolder folder;
    LoadTexts();
    {
        const server::Online online;
        WWWMgr::SendRequest(RegisterOrLoginWithDeviceIDReqMessage());
    }
    // The first Online is gone by now, so its database is complete and nothing writes to it while
    // it is being changed.
    const std::string whole = Files::Read("Server/Database").value();
    // Puts an x in place of the brace, which breaks the JSON of the record but keeps the length of
    // the file. The damage isn't noticed at the start, only when a request needs the account, and
    // so Problem is asked twice.
    Files::Write("Server/Database", ReplaceAll(whole, R"({"UserID":)", R"(x"UserID":)"));
    const server::Online online;
    EXPECT_THAT(online.Problem(), IsEmpty());
    WWWMgr::SendRequest(RegisterOrLoginWithDeviceIDReqMessage());
    EXPECT_THAT(online.Problem(), HasSubstr("is damaged"));
}

TEST(NetSettings, SayWhatIsWrongWithThem) {
    const TestFolder folder;
    LoadTexts();
    const struct {
        const char* text;
        const char* problem;
    } cases[] = {
        {R"({"CipherKey":"0123456789abcde"})", "The cipher key must have 16 characters of ASCII, not 15"},
        {R"({"CipherKey":"0123456789abcdeä"})", "The cipher key must have 16 characters"},
        {R"({"CipherKey":"0123456789abcdef","Port":0})", "The port"},
        {R"({"CipherKey":"0123456789abcdef","Scheme":"ftp"})", "The scheme"},
        {"{", "is broken"},
        {R"({"CipherKey":"0123456789abcdef"})", ""},
    };
    for (const auto& c : cases) {
        Files::Write("Settings", c.text);
        EXPECT_THAT(NetSettings::Read().problem, HasSubstr(c.problem)) << c.text;
        // HasSubstr finds an empty text in everything, so only this line tells whether settings
        // without a fault are really accepted.
        EXPECT_EQ(NetSettings::Read().problem.empty(), *c.problem == 0) << c.text;
    }

    // The host and the port from the environment join the key in the file that the last case left
    // behind. They are unset before the check, so that a failure can't carry them into other
    // tests.
    setenv("QUILLFEN_HOST", "play.example.com", 1);
    setenv("QUILLFEN_PORT", "8080", 1);
    const NetSettings settings = NetSettings::Read();
    unsetenv("QUILLFEN_HOST");
    unsetenv("QUILLFEN_PORT");
    EXPECT_EQ(settings.AddressOf(settings.Server()),
              "http://play.example.com:8080/GrimselWebApi/Apps/GameLogic/index.php");
}

TEST(NetSettings, WhoeverUsesTheOwnServersKeyIsAtHome) {
    const TestFolder folder;
    const std::string own = R"({"CipherKey":"0123456789abcdef"})";
    const std::string another = R"({"Host":"play.example.com","CipherKey":"fedcba9876543210"})";
    // ServerFile returns the bare name only for the own server. A foreign host with the own key
    // still counts as home, and with another key it doesn't. In the fourth case a key without a
    // host is ignored and the file's key stays in use. In the last one the file itself names
    // another host.
    const struct {
        std::string file;
        const char *host, *key;
        bool isHome;
    } cases[] = {
        {own, "192.168.1.5", nullptr, true},
        {own, "192.168.1.5", "0123456789abcdef", true},
        {own, "192.168.1.5", "fedcba9876543210", false},
        {own, nullptr, "fedcba9876543210", true},
        {another, nullptr, nullptr, false},
    };
    for (const auto& c : cases) {
        Files::Write("Settings", c.file);
        if (c.host) setenv("QUILLFEN_HOST", c.host, 1);
        if (c.key) setenv("QUILLFEN_CIPHER_KEY", c.key, 1);
        EXPECT_EQ(NetSettings::Read().ServerFile("Token") == "Token", c.isHome) << c.file << (c.key ? c.key : "");
        EXPECT_EQ(NetSettings::Read().CipherKey == "0123456789abcdef", c.isHome) << c.file << (c.key ? c.key : "");
        for (const char* name : {"QUILLFEN_HOST", "QUILLFEN_CIPHER_KEY"}) unsetenv(name);
    }
}

TEST(LoginFiles, KeepTokensSealed) {
    const TestFolder folder;
    EXPECT_FALSE(LoginTokenMgr::ReadTokenFromFile());
    const UserIDWithToken login{7, "c2VjcmV0", std::nullopt, int(SocialPlatformType::WeChat)};
    ASSERT_TRUE(LoginTokenMgr::WriteTokenToFile(login));
    EXPECT_TRUE(EqualFields(*LoginTokenMgr::ReadTokenFromFile(), login));
    const std::string text = Files::Read("Token").value();
    EXPECT_THAT(text, Not(HasSubstr(*login.Token)));
    ExpectOwnerOnly(folder.Path() / "Token");

    // Three token files: in the old plain format, malformed, and copied from another device.
    Files::Write("Token", R"({"UserID":7,"Token":"c2VjcmV0"})");
    EXPECT_EQ(LoginTokenMgr::ReadTokenFromFile()->Token, login.Token);
    Files::Write("Token", "[]");
    EXPECT_FALSE(LoginTokenMgr::ReadTokenFromFile());
    // Restores the sealed text, which could be read a moment ago, and removes only the
    // InstallationKey. That the token can't be read now shows that a copied file is useless
    // without the key of its installation.
    Files::Write("Token", text);
    Files::Delete("InstallationKey");
    EXPECT_FALSE(LoginTokenMgr::ReadTokenFromFile());
    LoginTokenMgr::DeleteTokenFile();
    EXPECT_FALSE(LoginTokenMgr::TokenFileExists());

    RegisterOrLoginResMessage account;
    account.Token = login.Token;
    // Finds the optional texts through the table of fields, so that fields added later are filled
    // as well. The Token is left out because its value is what the checks below look for.
    for (const Field& field : RegisterOrLoginResMessage::FieldsOf().fields)
        if (&field.type() == &TypeOf<std::optional<std::string>>() && field.name != "Token")
            *static_cast<std::optional<std::string>*>(field.at(&account)) = "[]";
    ASSERT_TRUE(UserDataMgr::WriteUserDataToFile(account));
    EXPECT_THAT(*Files::Read("UserData"), Not(HasSubstr(*login.Token)));
    EXPECT_EQ(UserDataMgr::ReadUserDataFromFile()->Token, login.Token);
}

TEST(LoginFiles, ArePerServer) {
    const TestFolder folder;
    const struct {
        // The first three rows differ from their neighbours only in host or port, and the last two
        // only in the key, so each of the three has to separate the files by itself.
        const char *host, *port, *key;
    } servers[] = {{"", "80", "0123456789abcdef"},
                   {"play.example.com", "80", "0123456789abcdef"},
                   {"play.example.com", "8080", "0123456789abcdef"},
                   {"[::1]", "80", "0123456789abcdef"},
                   {"[::1]", "80", "fedcba9876543210"}};
    // In the first pass no server may find a login or a save, though the ones before it have
    // written theirs. In the second each must find its own: the third gets user 3 again, not 5,
    // the last that was written.
    for (const bool isBack : {false, true}) {
        int userID = 0;
        for (const auto& server : servers) {
            SCOPED_TRACE(testing::Message() << server.host << ':' << server.port << ' ' << server.key);
            setenv("QUILLFEN_HOST", server.host, 1);
            setenv("QUILLFEN_PORT", server.port, 1);
            setenv("QUILLFEN_CIPHER_KEY", server.key, 1);
            // The loop variable has the same name as the namespace, but a name before :: is never
            // looked up as a variable. The environment has to be set by now, because it selects
            // the server.
            const server::Online online;
            ++userID;
            EXPECT_EQ(LoginTokenMgr::ReadTokenFromFile().value_or(UserIDWithToken()).UserID, isBack ? userID : 0);
            EXPECT_EQ(LoadFromUserSaveFile(7), isBack);
            // Gives SaveToUserSaveFile a progress to write, also in the first pass, where nothing
            // was loaded.
            GameProgressData::Install(std::make_unique<GameProgressData>());
            EXPECT_TRUE(LoginTokenMgr::WriteTokenToFile({userID, "c2VjcmV0"}) && SaveToUserSaveFile(7));
        }
    }
    EXPECT_TRUE(Files::Exists("Token") && Files::Exists("Save_7")) << "the own server's files have moved";
    GameProgressData::Install(nullptr);
    for (const char* name : {"QUILLFEN_HOST", "QUILLFEN_PORT", "QUILLFEN_CIPHER_KEY"}) unsetenv(name);
}

} // namespace
} // namespace game
