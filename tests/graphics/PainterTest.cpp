/*
 * Paints quads and triangles on a canvas and reads colours back at single points. The tests cover
 * the order of painting, scaling, tints, dimming, clipping and textures that change. The fixture
 * begins a canvas for each test before its body runs; a test that needs another one begins it
 * itself and paints on that directly, since the Paint helper stays bound to the first.
 */
#include "tests/graphics/Studio.h"

namespace {

constexpr Color white{1, 1, 1, 1}, red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

class PainterTest : public Studio {
protected:
    // Corners run from the bottom left by way of the top left. The quad shows the whole texture,
    // and the white default leaves its colours alone.
    static PaintedQuad Box(float left, float bottom, float right, float top, const Color& color = white) {
        return {{{{left, bottom}, {left, top}, {right, top}, {right, bottom}}}, {0, 0, 1, 1}, color};
    }
    void Paint(const Texture& texture, const PaintedQuad& quad) { painter.Paint(texture, {&quad, 1}); }

    Painter& painter = display->BeginCanvas();
};

TEST_F(PainterTest, LaterOnesLieOnTop) {
    // Opaque and stretched, red and blue are covers; green has too many texels to be one.
    Paint(*Plain(red), Box(0, 0, 400, 400));
    Paint(*Plain(green, {500, 500}), Box(200, 0, 600, 400));
    Paint(*Plain(blue), Box(300, 0, 500, 400));
    // At x = 250 green must hide the earlier red, and at 400 the later blue must hide green.
    // Covers are drawn in a call of their own, so the order of calls alone can't give this result.
    EXPECT_THAT(ColorAt({100, 100}), Rgb(1, 0, 0));
    EXPECT_THAT(ColorAt({250, 100}), Rgb(0, 1, 0));
    EXPECT_THAT(ColorAt({400, 100}), Rgb(0, 0, 1));
    EXPECT_THAT(ColorAt({550, 100}), Rgb(0, 1, 0));
    EXPECT_THAT(ColorAt({800, 100}), Rgb(0, 0, 0));
    EXPECT_EQ(display->LastCounts().calls, 2) << "one for the covers and one for all the rest";
}

TEST_F(PainterTest, TheOrderHoldsWithMoreCoversThanDepthSteps) {
    const auto cover = Plain(red);
    // These use up the depth steps, so the two quads after them show whether the order survives.
    for (int i = 0; i < 1100; ++i) Paint(*cover, Box(0, 0, 400, 400));
    Paint(*Plain(green, {500, 500}), Box(200, 0, 600, 400));
    Paint(*Plain(blue), Box(300, 0, 500, 400));
    EXPECT_THAT(ColorAt({100, 100}), Rgb(1, 0, 0));
    EXPECT_THAT(ColorAt({250, 100}), Rgb(0, 1, 0));
    EXPECT_THAT(ColorAt({400, 100}), Rgb(0, 0, 1));
}

TEST_F(PainterTest, APictureDrawnSmallShowsTheMeanOfItsTexels) {
    // One column in four is white. Each pixel of the studio is four units wide.
    std::vector<Texture::Pixel> stripes(160 * 160, Color{0, 0, 0, 1}.Packed());
    // The width of 160 is a multiple of 4, so every fourth texel forms whole columns. The mean is
    // 1 / 4; picking single texels would give black or white.
    for (std::size_t i = 0; i < stripes.size(); i += 4) stripes[i] = white.Packed();
    Paint(Texture({160, 160}, stripes), Box(0, 0, 160, 160));
    EXPECT_THAT(ColorAt({80, 80}), Rgb(0.25f, 0.25f, 0.25f));
}

TEST_F(PainterTest, ATintColoursAndFades) {
    struct Case {
        Color texture, tint;
        float r, g, b;
    };
    // Texture and tint are multiplied, opacity included. In the last case 0.5 * 0.5 = 0.25 leaves
    // a quarter of red over three quarters of blue.
    const Case cases[] = {
        {white, {0.5f, 0.25f, 0, 1}, 0.5f, 0.25f, 0},
        {{1, 0.5f, 0, 1}, {0.5f, 0.5f, 1, 1}, 0.5f, 0.25f, 0},
        // At half opacity the blue background shows through.
        {red, {1, 1, 1, 0.5f}, 0.5f, 0, 0.5f},
        {{1, 0, 0, 0.5f}, {1, 1, 1, 0.5f}, 0.25f, 0, 0.75f},
    };
    Paint(*Plain(blue), Box(0, 0, 1280, 720));
    for (int i = 0; i < std::ssize(cases); ++i)
        Paint(*Plain(cases[i].texture), Box(100.0f * i, 0, 100.0f * (i + 1), 100, cases[i].tint));
    for (int i = 0; i < std::ssize(cases); ++i)
        EXPECT_THAT(ColorAt({100.0f * i + 50, 50}), Rgb(cases[i].r, cases[i].g, cases[i].b)) << "case " << i;
}

TEST_F(PainterTest, ADimmedCanvasStaysOpaque) {
    // The factor halves the colours but not the opacity. Otherwise the red cover would show
    // through the green at x = 300.
    Painter& dim = display->BeginCanvas(0.5f);
    const auto paint = [&dim](const Texture& texture, const PaintedQuad& quad) { dim.Paint(texture, {&quad, 1}); };
    paint(*Plain(red), Box(0, 0, 400, 400)); // a cover
    paint(*Plain(green, {500, 500}), Box(200, 0, 600, 400));
    // The triangle overlaps the green quad, and the point (550, 100) lies in both, so blue must
    // win there.
    const glm::vec2 corners[] = {{500, 0}, {500, 400}, {900, 0}};
    dim.PaintTriangles(corners, blue);
    EXPECT_THAT(ColorAt({100, 100}), Rgb(0.5f, 0, 0));
    EXPECT_THAT(ColorAt({300, 100}), Rgb(0, 0.5f, 0));
    EXPECT_THAT(ColorAt({550, 100}), Rgb(0, 0, 0.5f));
}

TEST_F(PainterTest, ShowsOnlyWhatIsInsideAllClips) {
    const auto ground = Plain(red);
    painter.PushClip({100, 100, 500, 500});
    painter.PushClip({300, 0, 900, 900});
    // Fills the whole canvas, so the clips alone decide what is seen. The point at x = 200 is
    // outside the second clip and the one at 600 outside the first.
    Paint(*ground, Box(0, 0, 1280, 720));
    painter.PopClip();
    painter.PopClip();
    // Painted after both clips are gone, to show that nothing of them remains.
    Paint(*ground, Box(1000, 0, 1280, 720));
    EXPECT_THAT(ColorAt({400, 300}), Rgb(1, 0, 0));
    EXPECT_THAT(ColorAt({200, 300}), Rgb(0, 0, 0));
    EXPECT_THAT(ColorAt({600, 300}), Rgb(0, 0, 0));
    EXPECT_THAT(ColorAt({1100, 300}), Rgb(1, 0, 0));
}

TEST_F(PainterTest, PicturesKeepTheirColoursWhenThePagesGrow) {
    // Each fills a page of its own.
    const std::shared_ptr<const Texture> textures[] = {
        Plain(red, glm::ivec2(Texture::kMaxSide)), Plain(green, glm::ivec2(Texture::kMaxSide)),
        Plain(blue, glm::ivec2(Texture::kMaxSide)), Plain({1, 1, 0, 1}, glm::ivec2(Texture::kMaxSide))};
    // All four are painted before a colour is read, so the first ones must outlast the room made
    // for the later ones.
    for (int i = 0; i < 4; ++i) Paint(*textures[i], Box(100.0f * i, 0, 100.0f * (i + 1), 100));
    EXPECT_THAT(ColorAt({50, 50}), Rgb(1, 0, 0));
    EXPECT_THAT(ColorAt({150, 50}), Rgb(0, 1, 0));
    EXPECT_THAT(ColorAt({250, 50}), Rgb(0, 0, 1));
    EXPECT_THAT(ColorAt({350, 50}), Rgb(1, 1, 0));
}

TEST_F(PainterTest, AChangedPictureIsShownAnew) {
    Texture texture({8, 8}, std::vector<Texture::Pixel>(64, red.Packed()));
    Paint(texture, Box(0, 0, 800, 720));
    EXPECT_THAT(ColorAt({700, 100}), Rgb(1, 0, 0));

    // Overwrites the right half, 4 by 8 texels. Stretched to a width of 800, this changes x = 700
    // and leaves x = 100 red.
    texture.Write({4, 0}, {4, 8}, std::vector<Texture::Pixel>(32, green.Packed()));
    // Lets go of the picture already taken, so that the checks below look at the new canvas.
    picture = nullptr;
    Painter& next = display->BeginCanvas();
    const PaintedQuad box = Box(0, 0, 800, 720);
    next.Paint(texture, {&box, 1});
    EXPECT_THAT(ColorAt({100, 100}), Rgb(1, 0, 0));
    EXPECT_THAT(ColorAt({700, 100}), Rgb(0, 1, 0));
}

} // namespace
