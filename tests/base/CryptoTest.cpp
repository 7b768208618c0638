/*
 * Compares the encoding, cipher and hash functions with fixed results, and checks that malformed
 * input gives nullopt instead of a partial result. The last test seals a text with a key that
 * belongs to the current test folder.
 */
#include "engine/base/Crypto.h"
#include "tests/base/TestFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;

TEST(Crypto, Base64IsStrict) {
    const std::pair<std::string, const char*> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFF\xFE\xFD\xFC", "//79/A=="}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    // These have missing or misplaced padding, foreign characters, or unused bits that aren't
    // zero, as in Zh==.
    for (const char* text : {"Zg", "Zg=", "Zh==", "Zm9=", "Z===", "====", "Zm9v\n", "Zm 9v===", "Zg==Zg==", "Zm9-"})
        EXPECT_EQ(FromBase64(text), std::nullopt) << text;
}

TEST(Crypto, AesPadsToWholeBlocks) {
    const std::string key = "0123456789abcdef";
    EXPECT_EQ(ToBase64(*EncryptAes("铁 and gold", key, key)), "bSK762ZWxOwmO6YiRWHPcw==");
    for (const std::string text : {"", "sixteen letters!", "铁"}) {
        const std::string cipher = *EncryptAes(text, key, key);
        // Padding is added even to a full block: 0 bytes become 16, 3 become 16, and 16 become 32.
        EXPECT_EQ(cipher.size(), text.size() / 16 * 16 + 16);
        EXPECT_EQ(DecryptAes(cipher, key, key), text);
    }
    EXPECT_EQ(EncryptAes("text", "short", key), std::nullopt);
    // The first two aren't whole blocks, and the third has the right length but decrypts to
    // invalid padding.
    for (const std::string& broken : {std::string(), std::string(15, 'a'), std::string(32, 'a')})
        EXPECT_EQ(DecryptAes(broken, key, key), std::nullopt);
}

TEST(Crypto, Md5) {
    EXPECT_EQ(ToBase64(Md5("message digest")), "+WtpfXy3k41SWi8xqvFh0A==");
}

TEST(SecretBox, OnlyThisInstallationOpensWhatItSealed) {
    TestFolder folder;
    const std::string sealed = *SecretBox::Current().Seal("token");
    EXPECT_THAT(sealed, testing::Not(testing::HasSubstr("token")));
    // Sealing the same text again must look different, so equal secrets can't be recognized.
    EXPECT_NE(SecretBox::Current().Seal("token"), sealed);
    EXPECT_EQ(SecretBox::Current().Open(sealed), "token");
    EXPECT_EQ(std::filesystem::status(folder.Path() / "InstallationKey").permissions(), std::filesystem::perms(0600));

    std::string changed = sealed;
    // Picks a letter that differs from the one there, so the text really changes.
    changed[30] = changed[30] == 'A' ? 'B' : 'A';
    EXPECT_EQ(SecretBox::Current().Open(changed), std::nullopt);
    EXPECT_EQ(SecretBox::Current().Open("token"), std::nullopt);
    // A new folder stands for another installation with its own key.
    TestFolder other;
    EXPECT_EQ(SecretBox::Current().Open(sealed), std::nullopt);
}
