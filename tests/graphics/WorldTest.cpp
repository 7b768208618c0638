/*
 * Draws small scenes into the display of Studio, which has no window, and compares single pixels
 * of the result. A test arranges objects in the world, then calls Seen, which runs one frame and
 * reads the colour at a screen position. Changes to a renderer, material or camera therefore show
 * only at the next Seen. The last test needs no display and checks only the arithmetic of the
 * camera.
 */
#include "engine/scene/World.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/FigureRenderer.h"
#include "engine/graphics/Lamp.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/WorldRenderer.h"
#include "engine/motion/RigPlayer.h"
#include "tests/graphics/Studio.h"

namespace {

constexpr Color white{1, 1, 1, 1}, red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};
// Half of the 1280 x 720 units that the 320 x 180 pixels of the display stand for.
constexpr glm::vec2 middle{640, 360};

/// A camera at the origin that looks along z, in full light.
class WorldTest : public Studio {
protected:
    // Studio is the base class, so the display is open before the world is made and outlives it.
    WorldTest() {
        world.AddSystem<WorldRenderer>();
        Object& object = world.Create("Main Camera");
        object.tag = "MainCamera";
        camera = &object.Add<Camera>();
        camera->ambient = white;
        camera->background = {0, 0, 0, 1};
    }

    // All quads share one white material, so what tells them apart is the colour of the renderer.
    // The result is a reference into the world, through which a test can change the quad between
    // frames.
    MeshRenderer& AddQuad(const Color& color, const glm::vec3& position, const glm::vec3& scale = glm::vec3(2)) {
        Object& object = world.Create("Quad");
        object.Place().SetLocalPosition(position);
        object.Place().SetLocalScale(scale);
        MeshRenderer& quad = object.Add<MeshRenderer>();
        quad.material = shared;
        quad.color = color;
        return quad;
    }

    Color Seen(glm::vec2 place) {
        // ColorAt keeps the picture it has fetched. Without this reset, a second call in the same
        // test would read the frame before the change.
        picture = nullptr;
        world.Frame(0.02f);
        return ColorAt(place);
    }

    static std::shared_ptr<const Material> MaterialOf(const Color& color) {
        const auto material = std::make_shared<Material>();
        material->texture = Plain(color);
        return material;
    }

    World world;
    Camera* camera;
    std::shared_ptr<const Material> shared = MaterialOf(white);
};

TEST_F(WorldTest, NearerThingsCoverFartherOnes) {
    MeshRenderer& near = AddQuad(red, {0, 0, 5});
    // Seen from the origin, the red quad ends at x/z = 1/5 = 0.2 and the green one at 10/10 = 1,
    // so green is visible beside red.
    AddQuad(green, {0, 0, 10}, {20, 2, 1});
    EXPECT_THAT(Seen(middle), Rgb(1, 0, 0));
    EXPECT_THAT(Seen({1000, 360}), Rgb(0, 1, 0));

    // Each renderer has its own colour, even if it shares its material.
    near.color.a = 0.5f;
    // Half of the red stays and half of the green behind it shows through.
    EXPECT_THAT(Seen(middle), Rgb(0.5f, 0.5f, 0));
    near.SetEnabled(false);
    EXPECT_THAT(Seen(middle), Rgb(0, 1, 0));

    // A copy, because the other quad still uses the shared material. With a black renderer colour,
    // the emission is all that is left to see.
    const auto glowing = std::make_shared<Material>(*shared);
    glowing->SetColor("_EmissionColor", {0.5f, 0.5f, 0.5f, 1});
    near.SetEnabled(true);
    near.color = {0, 0, 0, 1};
    near.material = glowing;
    EXPECT_THAT(Seen(middle), Rgb(0.5f, 0.5f, 0.5f));
}

TEST_F(WorldTest, AWallShowsTheLowerStripOfItsPictureOnTop) {
    std::vector<Texture::Pixel> pixels(100 * 100, blue.Packed());
    // Rows are stored from the top, so the last 14 of 100 rows are the lower strip, which matches
    // the cap of 0.14 below.
    std::fill(pixels.end() - 14 * 100, pixels.end(), red.Packed());
    const auto paper = std::make_shared<Material>();
    paper->texture = std::make_shared<Texture>(glm::ivec2(100), std::move(pixels));

    // Seen from above: its front below the middle, its top above it.
    MeshRenderer& wall = AddQuad(white, {0, -3, 6}, {8, 2, 2});
    wall.shape = MeshShape::Box;
    wall.material = paper;
    wall.cap = 0.14f;
    wall.ink = 0;
    camera->Owner()->Place().SetLocalAngles({25, 0, 0});
    // The wall is 2 high and 2 deep around (0, -3, 6), so its top is at y = -2 and its front at z
    // = 5. The points lie about 18 and 27 degrees below the camera's height, on either side of its
    // tilt of 25 degrees.
    const glm::vec2 top = camera->WorldToScreen({0.3f, -2, 6}), front = camera->WorldToScreen({0.3f, -2.5f, 5});
    EXPECT_THAT(Seen(top), Rgb(1, 0, 0));
    EXPECT_THAT(Seen(front), Rgb(0, 0, 1));
}

TEST_F(WorldTest, LampsWarmWhatIsNear) {
    camera->ambient = {0.4f, 0.4f, 0.6f, 1};
    AddQuad({0.5f, 0.5f, 0.5f, 1}, {0, 0, 10}, {16, 8, 1});
    Object& lamp = world.Create("Lamp");
    lamp.Place().SetLocalPosition({-5, 0, 9});
    lamp.Add<Lamp>().halo = 0;
    const Color dark = Seen({1000, 360}), lit = Seen({250, 360});
    // Far from the lamp only the ambient light counts: 0.4 * 0.5 = 0.2 for red and green, and 0.6
    // * 0.5 = 0.3 for blue.
    EXPECT_THAT(dark, Rgb(0.2f, 0.2f, 0.3f));
    EXPECT_GT(lit.r, 0.5f);
    // The ambient light has more blue than red, so the lamp itself must bring the surplus of red.
    EXPECT_GT(lit.r, lit.b);
}

TEST_F(WorldTest, AnEffectDarkensTheWorldButNotTheInterface) {
    AddQuad(white, {0, 0, 5}, {20, 20, 1});
    const auto effect = std::make_shared<Material>();
    camera->effect = effect;
    effect->SetFloat("_Float", -0.5f);
    EXPECT_THAT(Seen(middle), Rgb(0.5f, 0.5f, 0.5f));

    // The widget covers the 100 x 100 units at the corner where the next check looks. The effect
    // still takes 0.5 from the world at this point, so a full red proves that the interface is
    // left out of it.
    const PaintedQuad widget{{{{0, 0}, {0, 100}, {100, 100}, {100, 0}}}, {0, 0, 1, 1}, red};
    display->BeginCanvas().Paint(*shared->texture, {&widget, 1});
    EXPECT_THAT(Seen({50, 50}), Rgb(1, 0, 0));

    effect->SetFloat("_Float", 0);
    effect->SetFloat("_On", 1);
    EXPECT_THAT(Seen(middle), Rgb(1, 1, 1));
    // With _On, the middle stays white while the edge gets dark. This place is 2 units from the
    // corner of the screen.
    EXPECT_LT(Seen({1278, 718}).r, 0.5f);

    effect->SetFloat("_HoloOn", 1);
    effect->SetColor("_HoloMultiplyColor", {0.5f, 0.5f, 0, 1});
    effect->SetColor("_HoloAddColor", {0, 0.25f, 0.25f, 1});
    // White is first multiplied and then added to: (1, 1, 1) * (0.5, 0.5, 0) + (0, 0.25, 0.25).
    EXPECT_THAT(Seen(middle), Rgb(0.5f, 0.75f, 0.25f));
}

TEST_F(WorldTest, ACameraDrawsOneFigureIntoATexture) {
    Object& figure = *AddQuad(green, {100, 0, 5}).Owner();
    // Stands between the second camera and the figure, and would cover it if the camera didn't
    // draw that one object alone. At x = 100, both are far out of the main camera's sight.
    AddQuad(red, {100, 0, 4});
    const auto portrait = std::make_shared<Texture>(glm::ivec2(64));
    Object& object = world.Create("CameraProjection");
    object.Place().SetLocalPosition({100, 0, 0});
    Camera& second = object.Add<Camera>();
    second.ambient = white;
    second.target = portrait;
    second.only = &figure;

    const auto frame = std::make_shared<Material>();
    frame->texture = portrait;
    AddQuad(white, {0, 0, 5}).material = frame;
    // Seen runs a single frame, so the texture must be filled before the main camera draws the
    // quad that shows it.
    EXPECT_THAT(Seen(middle), Rgb(0, 1, 0));
}

TEST_F(WorldTest, AFigureTakesColoursOfItsOwn) {
    const auto rig = Rig::Read(R"({"bones": [{"name": "root"}], "slots": [{"name": "body", "bone": "root",
        "attachment": "body", "attachments": {"body": {"width": 2, "height": 2}}}]})");
    const auto skin = std::make_shared<Sprite>();
    skin->texture = Plain({0.5f, 0, 0, 1});
    Object& object = world.Create("Figure");
    object.Place().SetLocalPosition({0, 0, 5});
    RigPlayer& player = object.Add<RigPlayer>();
    player.rig = rig;
    // The attachment is copied before it gets another region, so the one in the rig, which every
    // figure with this rig would use, stays as it was.
    const auto worn = std::make_shared<Attachment>(*rig->slots[0].Find("body"));
    worn->region = skin;
    RigPose::Slot& body = *player.Pose().FindSlot("body");
    body.attachment = worn;
    FigureRenderer& figure = object.Add<FigureRenderer>();
    EXPECT_THAT(Seen(middle), Rgb(0.5f, 0, 0));

    // A flash lights up what is dark.
    figure.material.SetColor("_Black", {0.5f, 0.5f, 0.5f, 0});
    // The flash fills up what is missing to full brightness: red becomes 0.5 + 0.5 * (1 - 0.5) =
    // 0.75, while green and blue go from 0 to 0.5.
    EXPECT_THAT(Seen(middle), Rgb(0.75f, 0.5f, 0.5f));

    // The scrolling texture is blended over the figure, of which a quarter remains.
    figure.material.SetColor("_Black", {0, 0, 0, 0});
    figure.material.SetTexture("_WavingTex", Plain(blue));
    figure.material.SetFloat("_Blend", 0.25f);
    // A quarter of the figure's red, 0.25 * 0.5 = 0.125, and three quarters of the blue.
    EXPECT_THAT(Seen(middle), Rgb(0.125f, 0, 0.75f));

    body.attachment = nullptr;
    // A slot without an attachment draws nothing, so the black background is left.
    EXPECT_THAT(Seen(middle), Rgb(0, 0, 0));
}

TEST(CameraTest, ConvertsBetweenWorldAndScreenWithoutADisplay) {
    // No display sets the size of the screen here, and the expected positions depend on it.
    Screen::Open({1280, 720});
    World world;
    Object& object = world.Create("Camera");
    object.Place().SetLocalPosition({1, 2, -10});
    object.Place().SetLocalAngles({30, 0, 0});
    Camera& camera = object.Add<Camera>();
    for (const float halfHeight : {0.0f, 5.0f}) {
        camera.halfHeight = halfHeight;
        const glm::vec3 ahead = object.Place().PointToWorld({0, 0, 7}), aside = object.Place().PointToWorld({2, 1, 7});
        EXPECT_LT(glm::distance(camera.WorldToScreen(ahead), glm::vec3(640, 360, 7)), 0.01f);
        // The z of a screen position holds the depth along the view, 7 here, which is what makes
        // the way back to the world possible.
        EXPECT_LT(glm::distance(camera.ScreenToWorld(camera.WorldToScreen(aside)), aside), 0.001f);
    }
    // Under the interface's camera, one world unit is 72 screen units.
    EXPECT_LT(glm::distance(camera.WorldToScreen(object.Place().PointToWorld({2, 1, 7})), glm::vec3(784, 432, 7)),
              0.01f);
}

} // namespace
