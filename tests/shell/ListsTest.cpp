/*
 * Tests a recycled list by itself and under a paged list that fetches entries as the player
 * scrolls. The fixture plays the server: the ask callback merely stores the Page, and a test later
 * calls Arrived or Failed on it, so answers can come late, twice, partly repeated or not at all.
 * Scrolling, and the requests that follow from it, take effect while the World runs, so a test
 * runs it before it checks them.
 */
#include <gtest/gtest.h>

#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIExtensions.h"
#include "shell/lists/PagedList.h"

using namespace shell;

namespace {

struct Win {
  std::string id;
  int sum = 0;
};

// A list of 400 units with rows of 40, and a casino that answers when the test says so.
struct RecycledLists : testing::Test {
  World world;
  RecycledList* list = nullptr;
  PagedList<Win> wins;
  std::vector<PagedList<Win>::Page> asked;

  RecycledLists() { Build(1); }
  // The number of columns is written into the parsed JSON, before the template is built from it. A
  // second call points list at a new object, so whatever was opened on the former list doesn't
  // follow.
  void Build(int columns) {
    auto json = Json::Parse(
        R"({"components": [{"is": "Canvas"}], "children": [{"name": "Box", "rect": {"size": [300, 400]}, "children": [
      {"from": "shell/List", "name": "List", "set": {":RecycledList.rowHeight": 36, ":RecycledList.spacing": 4,
       ":RecycledList.row": {"name": "Row", "components": [{"is": "Text"}]}}}]}]})");
    json->At("children").Items()[0].At("children").Items()[0].At("set").Set(":RecycledList.columns", columns);
    list = Template::FromJson(*json).Build<RecycledList>(nullptr);
    world.Step(0.02f);
  }
  void Open() {
    wins.Open(list, {.ask = [this](const PagedList<Win>::Page& page) { asked.push_back(page); },
                     .show = [](Object& row,
                                const Win& win) { row.Get<Text>()->SetText(win.id + " " + std::to_string(win.sum)); },
                     .id = [](const Win& win) { return win.id; }});
  }
  static std::vector<Win> Some(int from, int count) {
    std::vector<Win> some;
    for (int i = from; i < from + count; ++i) some.push_back({"w" + std::to_string(i), i});
    return some;
  }
  // An entry scrolled out of reach has no row, and "none" keeps that apart from a row with an
  // empty text.
  std::string Shown(int index) const {
    Object* row = list->RowOf(index);
    return row ? row->Get<Text>()->GetText() : "none";
  }
  bool Says(const char* note) const { return list->Host()->Child("Content")->Child(note)->IsActive(); }
  // Rows are reused, so inactive ones may remain among the children; the active ones alone count.
  size_t Rows() const {
    size_t rows = 0;
    for (Object* child : list->Host()->Child("Content")->Children())
      rows += child->Name() == "Row" && child->IsActive();
    return rows;
  }
};

}  // namespace

TEST_F(RecycledLists, AThousandEntriesTakeAHandfulOfRows) {
  std::vector<int> filled(1000);
  auto fill = [&](Object& row, int index) {
    ++filled[index];
    row.Get<Text>()->SetText(std::to_string(index));
  };
  list->Show(filled.size(), fill);
  world.Run(0.1f);
  // Ten rows of 40 fill the 400 units, and three more are kept beyond them.
  EXPECT_EQ(Rows(), 13u);
  // Five stops of 13 rows would touch 65 different entries if none overlapped. Stops 0 and 3 share
  // some, as do 987 and 999, which leaves the 42 counted below.
  for (int index : {0, 500, 987, 999, 3}) {
    list->ScrollTo(index);
    world.Run(0.1f);
    EXPECT_EQ(Shown(index), std::to_string(index));
    EXPECT_TRUE(engine::IsPartlyVisible(list->RowOf(index))) << index;
    EXPECT_EQ(Rows(), 13u);
  }
  // Nothing between was built.
  EXPECT_EQ(std::ranges::count_if(filled, [](int times) { return times > 0; }), 13 * 3 + 3);
  list->Show(2, fill);  // most are gone, as with a filter
  world.Run(0.5f);
  EXPECT_EQ(Rows(), 2u);
  EXPECT_EQ(Shown(1), "1");
  // A negative height must neither drop the rows nor leave the list scrolled away from its first
  // entry.
  list->Host()->Parent()->SetRectSize({300, -400});  // for a moment, while the phone is turned
  world.Run(0.1f);
  EXPECT_EQ(Rows(), 2u);
  EXPECT_TRUE(engine::IsPartlyVisible(list->RowOf(0)));
}

TEST_F(RecycledLists, TheLastLineNeedNotBeFull) {
  for (int columns : {2, 3}) {
    Build(columns);
    // With 3 columns, 59 entries make 19 full lines and one of two. The last entry must get a row
    // whatever the remainder is.
    for (int count = 1; count < 60; ++count) {
      list->Show(static_cast<size_t>(count), [](Object&, int) {});
      list->ScrollTo(count - 1);
      world.Run(0.05f);
      EXPECT_TRUE(list->RowOf(count - 1)) << count << " in " << columns;
    }
  }
}

TEST_F(RecycledLists, PagesComeOneAtATimeAndOnlyWhenNeeded) {
  Open();
  world.Run(0.1f);
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_TRUE(Says("Loading"));
  asked[0].Arrived(Some(0, 20), true);
  world.Run(0.1f);
  EXPECT_EQ(asked.size(), 1u);  // the end is far
  EXPECT_FALSE(Says("Loading"));
  // Twenty entries are 800 units high and the view shows 400, so entry 15 brings the end near
  // enough for the second page.
  list->ScrollTo(15);
  world.Run(0.1f);
  ASSERT_EQ(asked.size(), 2u);
  EXPECT_EQ(asked[1].number, 2);
  asked[0].Arrived(Some(100, 5), true);  // said twice
  EXPECT_EQ(wins.entries.size(), 20u);

  asked[1].Failed();
  EXPECT_TRUE(Says("Failed"));
  world.Run(0.5f);
  EXPECT_EQ(asked.size(), 2u);  // nobody insists by himself
  list->Retry();
  ASSERT_EQ(asked.size(), 3u);
  EXPECT_EQ(asked[2].number, 2);
  // These are w18 to w23. Two of them are known already, so the list grows from 20 to 24, and the
  // newer w18 replaces the old one in its place.
  std::vector<Win> overlapping = Some(18, 6);
  overlapping[0].sum = 777;
  asked[2].Arrived(overlapping, false);
  world.Run(0.1f);
  EXPECT_EQ(wins.entries.size(), 24u);
  EXPECT_EQ(Shown(18), "w18 777");
  list->ScrollTo(23);
  world.Run(0.5f);
  // The last answer came with false, so reaching the end asks for nothing more.
  EXPECT_EQ(asked.size(), 3u);
}

// What shows nowhere counts as received, and a page of nothing else isn't the last.
TEST_F(RecycledLists, EntriesThatShowNowhereHideNoOthers) {
  wins.Open(list, {.ask = [this](const PagedList<Win>::Page& page) { asked.push_back(page); },
                   .show = [](Object& row, const Win& win) { row.Get<Text>()->SetText(win.id); },
                   .id = [](const Win& win) { return win.id; },
                   .shows = [](const Win& win) { return win.sum >= 100; }});
  for (int page = 0; page < 5; ++page) {
    world.Run(0.1f);
    ASSERT_EQ(asked.size(), page + 1u);
    EXPECT_EQ(asked.back().received, page * 15);
    asked.back().Arrived(Some(page * 15, 15), true);
  }
  // The first three repeats are answers to requests 6, 7 and 8. After them no ninth goes out, and
  // the last pass answers the eighth once more.
  for (int repeated = 0; repeated < 4; ++repeated) {
    world.Run(0.1f);
    asked.back().Arrived(Some(0, 15), true);
  }
  EXPECT_EQ(asked.size(), 8u) << "a casino that repeats itself isn't asked for ever";
  asked.clear();
  wins.Restart();
  // Restart asks within the call, so back() is valid without a step. Of w90 to w109 the ten from
  // w100 on pass the filter.
  asked.back().Arrived(Some(90, 20), true);
  EXPECT_EQ(wins.entries.size(), 10u);
}

TEST_F(RecycledLists, AnAnswerForAnotherFilterCountsForNothing) {
  Open();
  wins.Restart();
  ASSERT_EQ(asked.size(), 2u);
  // This page belongs to the question before Restart, so its entries must not get into the new
  // list.
  asked[0].Arrived(Some(0, 3), false);
  EXPECT_TRUE(wins.entries.empty());
  asked[1].Arrived({}, true);
  world.Run(0.1f);
  EXPECT_TRUE(Says("Empty"));
  wins.Restart();
  world.Run(31);  // an answer that never comes
  EXPECT_TRUE(Says("Failed"));
}
