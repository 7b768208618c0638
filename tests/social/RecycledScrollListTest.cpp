/*
 * Scrolls a list of numbered records and checks that a pool of four rows is enough to show it.
 * NumberList writes the record's number into the row's name, Shown reads the names back and
 * compares each row's place with its number, and ScrollTo moves the content as a finger would. The
 * fixture builds view, content and template by hand, with round sizes, so that the expected rows
 * can be worked out in the head.
 */
#include "game/social/screens/RecycledScrollList.h"

#include "tests/ui/Stage.h"

namespace game {
namespace {

/// Names each row after its record.
struct NumberList final : RecycledScrollList {
    using RecycledScrollList::Fill;
    using RecycledScrollList::Reload;
    void LoadRow(Object& row, int index) override { row.name = ToText(index); }

    FIELDS_AFTER(RecycledScrollList, NumberList)
};

/// Four rows of 90 units with gaps of 10, in a view of 300.
class RecycledScrollListTest : public Stage {
protected:
    RecycledScrollListTest() {
        // Both hang from the top centre of their parent, so the rows go down to negative y, and a
        // positive y of the content scrolls towards the later records.
        for (RectTransform* rect : {&content, &row}) {
            rect->SetAnchors({{0.5f, 1}, {0.5f, 1}});
            rect->SetAnchoredPosition({0, 0});
        }
        list.Rect = RectTransform::Of(&view);
        list.Content = &content;
        list.rowTemplate = &row;
        list.ChildSpace = 10;
    }

    void ScrollTo(float y) {
        content.SetAnchoredPosition({0, y});
        // The list places its rows when a frame passes, so they can't be read right after the
        // move.
        world.Frame(0.02f);
    }

    /// Returns the records of the shown rows, and checks that each row stands in its record's slot.
    std::string Shown() const {
        std::string records;
        for (const Object* shown : list.Rows()) {
            if (!shown->ActiveSelf()) continue;
            records += shown->name;
            // A slot is 90 units and a gap of 10, with one gap above the first: record 0 stands at
            // -10 and record 3 at -310.
            EXPECT_EQ(RectTransform::Of(shown)->AnchoredPosition().y, -10 - 100 * std::stoi(shown->name));
        }
        return records;
    }

    Object& view = Add("View", {640, 360}, {400, 300});
    RectTransform& content = *RectTransform::Of(&Add("Content", {640, 360}, {400, 1}, &view));
    RectTransform& row = *RectTransform::Of(&Add("Row", {640, 360}, {400, 90}, content.Owner()));
    NumberList& list = view.Add<NumberList>();
};

TEST_F(RecycledScrollListTest, ShowsTheRecordsInViewWithTheSameFourRows) {
    // With five records scrolled by 200, record 2 is the first in view, but four rows must fit, so
    // the first row holds record 1. Scrolled by 99, one unit of record 0 is still visible and it
    // has to stay.
    const struct {
        int count;
        float scrolled;
        std::string atTop, afterScrolling;
    } cases[] = {
        {0, 0, "", ""},           {2, 0, "01", "01"},       {4, 100, "0123", "0123"}, {5, 99, "0123", "0123"},
        {5, 200, "0123", "1234"}, {9, 250, "0123", "2345"}, {9, 600, "0123", "5678"}, {1, 0, "0", "0"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.count << " records, scrolled by " << c.scrolled);
        list.Fill(c.count);
        EXPECT_EQ(Shown(), c.atTop);
        ScrollTo(c.scrolled);
        EXPECT_EQ(Shown(), c.afterScrolling);
        ScrollTo(0);
        EXPECT_EQ(Shown(), c.atTop);
        // Leaves the list scrolled, so that the next Fill has to bring it back to the top.
        ScrollTo(c.scrolled);
    }
    EXPECT_EQ(content.Owner()->Children().size(), 5u) << "the pool and the template";
}

TEST_F(RecycledScrollListTest, RemovingARecordKeepsThePositionAsFarAsTheListReaches) {
    list.Fill(7);
    ScrollTo(200);
    list.Reload(6);
    EXPECT_EQ(Shown(), "2345");
    // Four slots of 100 less the view of 300 leave 100 units to scroll, so the position drops from
    // 200 to 100. With six records 300 were left and nothing moved.
    list.Reload(4);
    EXPECT_EQ(Shown(), "0123");
    EXPECT_EQ(content.AnchoredPosition().y, 100);
}

} // namespace
} // namespace game
