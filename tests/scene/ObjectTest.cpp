/*
 * Checks lookup, sibling order, component search, removal and placement in the object tree of a
 * World. The fixture builds a small tree under "Room", and the tests reach into it with Get, whose
 * paths start at that room. Two objects share the name "Box" and the tag "Loot" at different
 * depths, so the result of a search shows the order in which it went through the tree. Changes act
 * at once on what the searches find, while the removal of a destroyed object waits for
 * World::Frame.
 */
#include "tests/scene/Witness.h"

namespace {

class ObjectTest : public testing::Test {
protected:
    // Room's children are Shelf, Door and Box, at indices 0, 1 and 2. The tests count on this
    // order, and on the inner Box coming before the outer one.
    ObjectTest() {
        Object& room = world.Create("Room");
        Object& shelf = world.Create("Shelf", &room);
        world.Create("Box", &shelf).tag = "Loot";
        world.Create("Door", &room);
        world.Create("Box", &room).tag = "Loot";
    }

    // Both lookups are dereferenced unchecked, so the path must name an object that is present and
    // not destroyed.
    Object& Get(std::string_view path) { return *world.Find("Room")->Find(path); }

    World world;
};

TEST_F(ObjectTest, FindsTakeTheFirstInTreeOrder) {
    Object& room = *world.Find("Room");
    // The search goes down into Shelf before it reaches Room's later children, so the deeper Box
    // wins.
    EXPECT_EQ(world.Find("Box"), &Get("Shelf/Box"));
    // Find on an object follows a path of direct children, so it passes over the Box inside Shelf.
    EXPECT_EQ(room.Find("Box"), room.Child(2));
    EXPECT_EQ(room.FindDeep("Box"), &Get("Shelf/Box"));
    EXPECT_EQ(room.Find("Shelf/Door"), nullptr);
    EXPECT_EQ(room.Child(3), nullptr);

    // Only World's searches skip hidden objects; all searches skip destroyed ones.
    Get("Shelf").SetActive(false);
    // The inner Box is hidden along with Shelf, which leaves the outer one.
    EXPECT_EQ(world.FindWithTag("Loot"), room.Child(2));
    EXPECT_EQ(room.FindDeep("Box"), &Get("Shelf/Box"));
    Get("Shelf").Destroy();
    // No frame has run since Destroy: the searches skip the object while it still waits to be
    // removed.
    EXPECT_EQ(room.FindDeep("Box"), room.Child(2));
}

TEST_F(ObjectTest, SiblingsChangePlaces) {
    // Joins the first letters of the children's names, so the starting order reads "SDB".
    const auto names = [&] {
        std::string all;
        for (const auto& child : world.Find("Room")->Children()) all += child->name[0];
        return all;
    };
    Get("Door").SetFirstSibling();
    EXPECT_EQ(names(), "DSB");
    // The index is the place after the move: from "DSB", Door goes to 1 and Shelf slides down to
    // 0.
    Get("Door").SetSiblingIndex(1);
    EXPECT_EQ(names(), "SDB");
    Get("Shelf").SetLastSibling();
    EXPECT_EQ(names(), "DBS");
    EXPECT_EQ(Get("Shelf").SiblingIndex(), 2);
}

class Handle {
public:
    virtual ~Handle() = default;
};

// Handle is no Component, so a search for it has to recognise the second base class of an attached
// component.
class Latch : public Component, public Handle {
public:
    FIELDS(Latch)
};

TEST_F(ObjectTest, ComponentsAreFoundByInterfaceAboveAndBelow) {
    Object& room = *world.Find("Room");
    Latch& latch = Get("Shelf/Box").Add<Latch>();
    EXPECT_EQ(Get("Shelf/Box").Get<Handle>(), &latch);
    EXPECT_EQ(&Get("Shelf/Box").GetOrAdd<Latch>(), &latch);
    EXPECT_EQ(room.GetBelow<Handle>(), &latch);
    Get("Shelf").SetActive(false);
    // The latch sits under the hidden Shelf, so the plain search misses it; passing true, as
    // below, takes in hidden objects.
    EXPECT_EQ(room.GetBelow<Handle>(), nullptr);
    EXPECT_EQ(room.GetAllBelow<Latch>(true), std::vector{&latch});
    // The search upwards starts in a hidden branch and still finds the latch on the parent.
    EXPECT_EQ(world.Create("Key", &Get("Shelf/Box")).GetInParents<Handle>(), &latch);
}

TEST_F(ObjectTest, ReferencesReadAsNoneOnceTheObjectIsRemoved) {
    const Ref<Object> shelf = &Get("Shelf");
    const Ref<Latch> latch = &Get("Shelf/Box").Add<Latch>();
    shelf->DestroyAfter(0.1f);
    // Four frames of 0.02 s make 0.08 s, which is short of the delay of 0.1 s.
    for (int i = 0; i < 4; ++i) world.Frame(oneFrame);
    EXPECT_FALSE(shelf->Destroyed());
    shelf->Destroy();
    // Destroy marks everything below the object at once, components included, but the room keeps
    // all three children until the frame removes them.
    EXPECT_TRUE(latch->Destroyed());
    EXPECT_EQ(world.Find("Room")->Children().size(), 3u);
    world.Frame(oneFrame);
    EXPECT_FALSE(shelf);
    EXPECT_FALSE(latch);
    EXPECT_EQ(world.Find("Room")->Children().size(), 2u);
    // By now 0.12 s have passed, so the earlier delay runs out for an object that is already gone,
    // and this must do no harm.
    world.Frame(oneFrame);
}

void ExpectNear(const glm::vec3& found, const glm::vec3& wanted) {
    EXPECT_NEAR(glm::distance(found, wanted), 0, 1e-4f) << found.x << " " << found.y << " " << found.z;
}

TEST_F(ObjectTest, PlacesFollowFromTheParents) {
    Transform& shelf = Get("Shelf").Place();
    Transform& box = Get("Shelf/Box").Place();
    box.SetLocalPosition({0, 0, 1});
    ExpectNear(box.Position(), {0, 0, 1});
    // Nose down, then turned to the right.
    shelf.SetLocalAngles({90, 90, 0});
    shelf.SetLocalScale({1, 1, 3});
    shelf.SetLocalPosition({5, 0, 0});
    // The scale makes (0, 0, 1) into (0, 0, 3), nose down makes that (0, -3, 0), the turn about
    // the upright axis leaves it, and the shelf's place adds 5. Turning before tilting would give
    // (8, 0, 0) instead.
    ExpectNear(box.Position(), {5, -3, 0});
    ExpectNear(box.PointToLocal(box.PointToWorld({1, 2, 3})), {1, 2, 3});
    box.SetPosition({1, 2, 3});
    ExpectNear(box.Position(), {1, 2, 3});

    const unsigned version = box.Version();
    // Reading the version must not change it, but a change to the parent must, since the box moves
    // with it.
    EXPECT_EQ(box.Version(), version);
    shelf.SetLocalScale({1, 0, 1});
    EXPECT_NE(box.Version(), version);
    // The parent is now flat in y, so there is no inverse scale to divide by; the local position
    // must still be made of numbers.
    box.SetPosition({1, 2, 3});
    EXPECT_FALSE(glm::any(glm::isnan(box.LocalPosition())));
}

TEST_F(ObjectTest, AnotherParentKeepsThePlaceInTheWorld) {
    Object& door = Get("Door");
    Object& shelf = Get("Shelf");
    shelf.Place().SetLocalPosition({5, 0, 0});
    shelf.Place().SetLocalScale({2, 2, 2});
    door.SetParent(&shelf);
    // The door stood at the origin: (0 - 5) / 2 = -2.5 in the shelf's space.
    ExpectNear(door.Place().LocalPosition(), {-2.5f, 0, 0});
    ExpectNear(door.Place().Scale(), {1, 1, 1});
    // With false the local position is kept instead, so -2.5 now counts from the origin of the
    // world.
    door.SetParent(nullptr, false);
    ExpectNear(door.Place().Position(), {-2.5f, 0, 0});
    EXPECT_EQ(door.Parent(), nullptr);
    // An object can't become a child of its own descendant.
    shelf.SetParent(shelf.Child(0));
    EXPECT_EQ(shelf.Parent(), world.Find("Room"));
}

} // namespace
