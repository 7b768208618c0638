// The scripts of the scene TestNetwork, which try out the cipher over HTTP and the TCP connection.

#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "engine/base/Http.h"
#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "game/net/Cipher.h"
#include "game/net/scene/NetMgr.h"

#include <iostream>

namespace game {

/// Two optional members of the file "Settings" in the game's folder.
struct TestHosts {
    /// A host name or address, with ":port" unless that is 80.
    std::string TestWebHost = "127.0.0.1";
    std::string TestTcpHost = "127.0.0.1";
    FIELDS(TestHosts, TestWebHost, TestTcpHost)

    static TestHosts Read() {
        TestHosts hosts;
        if (const auto settings = Files::Read("Settings")) FromJson(*settings, hosts);
        return hosts;
    }
};

/// Posts a ciphered text to a test web server, and logs the reply as it came and deciphered.
class TestHTTPNetwork final : public Component {
public:
    FIELDS(TestHTTPNetwork)

    /// Throws unless key and IV have 16 bytes each.
    static std::string Encrypt(std::string_view toEncrypt, std::string_view key, std::string_view iv) {
        const auto cipher = EncryptAes(toEncrypt, key, iv);
        if (!cipher) throw std::invalid_argument("The key and the IV must have 16 bytes each");
        return ToBase64(*cipher);
    }

    /// Throws for a text that Encrypt didn't make with this key.
    static std::string Decrypt(std::string_view toDecrypt, std::string_view key, std::string_view iv) {
        const auto plain = DecryptAes(FromBase64(toDecrypt).value_or(""), key, iv);
        if (!plain) throw std::invalid_argument("The text is no ciphertext of this key");
        return *plain;
    }

    /// Prints to the process's console and waits for a key there. Each installation has a key of its own, so the
    /// one-block ciphertext is made on the spot.
    static void TestEncrypt() {
        std::cout << Encrypt("Test String", Key(), Key()) << '\n'
                  << Decrypt(Encrypt("One block", Key(), Key()), Key(), Key()) << std::endl;
        std::cin.get();
    }

    void OnCreated() override {
        Owner()->Find("Button")->Get<Button>()->clicked.Add(*this, [this] { OnButtonSendClick(); });
    }

private:
    static const std::string& Key() { return KeyGenerator::GetDefaultKey(); }

    void OnButtonSendClick() {
        const std::string ciphered = Encrypt("abcd", Key(), Key());
        Log::Info("{0}", ciphered);
        StartRoutine(SendPost(Format("http://{0}/index.php/apitest/act1", TestHosts::Read().TestWebHost), ciphered));
    }

    static Routine SendPost(std::string url, std::string str) {
        constexpr double kTimeout = 5;
        HttpRequest request = HttpRequest::Post(url, std::move(str), kTimeout);
        co_await request;
        Log::Info("encrypted:{0}", request.Reply().body);
        Log::Info("{0}", Decrypt(request.Reply().body, Key(), Key()));
    }
};

/// Points the NetMgr on its object at the test host. It opens no connection.
class TestNetMgr final : public Component {
public:
    FIELDS(TestNetMgr)

    void OnStarted() override {
        NetMgr& netMgr = *Owner()->Get<NetMgr>();
        netMgr.m_IP = TestHosts::Read().TestTcpHost;
        netMgr.m_Port = 8282;
    }
};

// Two empty components.

class WWWTest final : public Component {
public:
    FIELDS(WWWTest)
};

class AnalysisTest final : public Component {
public:
    FIELDS(AnalysisTest)
};

REGISTER_COMPONENTS(TestHTTPNetwork, TestNetMgr, WWWTest, AnalysisTest)

} // namespace game
