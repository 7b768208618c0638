/*
 * Loads a picture, a sprite and atlases through Resources from a folder of their own, and checks
 * both what comes out and what is logged when a file is broken. The fixture opens the folder and
 * puts Ghost.png into it before each test; the tests then write the files that refer to it by
 * name, without an extension.
 */
#include "engine/base/Crypto.h"
#include "engine/base/Log.h"
#include "engine/graphics/Atlas.h"
#include "engine/graphics/Texture.h"
#include "tests/base/TestFolder.h"

#include <gmock/gmock.h>

#include <fstream>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// Two pixels: red, and green that is half opaque.
constexpr std::string_view png = "iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAYAAAD0In+KAAAAD0lEQVR4nGP4z8DwHwgbABB5A359Y87XAAAA"
                                 "AElFTkSuQmCC";

class PictureFilesTest : public testing::Test {
protected:
    PictureFilesTest() {
        Resources::Open(folder.Path());
        Write("Ghost.png", *FromBase64(png));
    }
    ~PictureFilesTest() override { Resources::Open({}); }

    void Write(const std::string& name, std::string_view bytes) {
        // The stream is a temporary, so it is closed at the end of the statement and the bytes are
        // on disk before the next load.
        std::ofstream(folder.Path() / name, std::ios::binary) << bytes;
    }

    TestFolder folder;
};

TEST_F(PictureFilesTest, AnAtlasSharesOnePicture) {
    Write("Ghost.atlas", R"({"texture": "Ghost", "sprites": {"eye": {"region": [1, 0, 2, 1], "size": [40, 30]}}})");
    const auto atlas = Resources::Load<Atlas>("Ghost");
    ASSERT_TRUE(atlas);
    const auto eye = atlas->Find("eye");
    ASSERT_TRUE(eye);
    // The file counts the region in pixels, the sprite in fractions of the 2 x 1 picture: 1/2,
    // 0/1, 2/2 and 1/1.
    EXPECT_EQ(eye->region, glm::vec4(0.5f, 0, 1, 1));
    EXPECT_EQ(eye->size, glm::vec2(40, 30));
    // The lowest byte is red and the highest is alpha. Colours are stored multiplied by their
    // alpha, so the half opaque green has 0x80 in both bytes.
    EXPECT_THAT(eye->texture->Pixels(), ElementsAre(0xff0000ff, 0x80008000));
    EXPECT_FALSE(atlas->Find("ear"));
}

TEST_F(PictureFilesTest, WhatIsBrokenIsNoneAndToldByName) {
    Write("Torn.png", FromBase64(png)->substr(0, 50));
    Write("Text.png", "no picture");
    Write("Lost.sprite", R"({"texture": "Nowhere"})");
    Write("Odd.atlas", R"({"texture": "Ghost", "sprites": {"eye": {"region": "left"}}})");
    std::string told;
    // The listener writes into a local variable, so it has to be removed before the test ends.
    const ListenerId listener = Log::Feed().Add([&](const LogMessage& message) { told += message.text + "\n"; });
    EXPECT_FALSE(Resources::Load<Texture>("Torn"));
    EXPECT_FALSE(Resources::Load<Texture>("Text"));
    EXPECT_FALSE(Resources::Load<Sprite>("Lost"));
    EXPECT_FALSE(Resources::Load<Atlas>("Odd"));
    Log::Feed().Remove(listener);
    // Nowhere.png is never loaded directly: it is reported because Lost.sprite refers to it, and
    // the sprite is reported as well.
    for (const char* name : {"Torn.png", "Text.png", "Nowhere.png", "Lost.sprite", "Odd.atlas"})
        EXPECT_THAT(told, HasSubstr(name));
}

} // namespace
