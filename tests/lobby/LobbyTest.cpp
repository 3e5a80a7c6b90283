/*
 * Drives the lobby page with casino answers and touches, then checks the packing, paging, filter
 * and favourites that result. Answers arrive in two ways: Tell hands a body straight to GameData,
 * while requests sent by the code under test queue in ToldRequests until Answer settles the oldest
 * or a test takes them out. The page reacts as the World runs, so a test lets some time pass
 * before it looks at the layout. Picture boils the columns down to a short string that can be
 * compared. The SmartGrid test does without the page and lays out a grid built from JSON.
 */
#include <gtest/gtest.h>

#include "api/requests/ServiceRequests.h"
#include "core/games/Game.h"
#include "core/games/GamePicture.h"
#include "engine/base/Text.h"
#include "engine/device/Display.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Touch.h"
#include "lobby/favorites/FavoriteItemsController.h"
#include "lobby/filter/FavoriteLobbyController.h"
#include "lobby/grid/LobbyGamePanelController.h"
#include "lobby/grid/LobbyScrollController.h"
#include "lobby/spare/SmartGridLayoutGroup.h"
#include "lobby/tiles/LobbyGamePanel.h"
#include "models/GameData.h"
#include "support/FakePlayer.h"
#include "support/FakeRemoteConfig.h"
#include "support/Pages.h"
#include "support/QuietTransport.h"

using namespace lobby;

namespace {

// The casino's answers, when a test gives them.
struct ToldRequests : Owner, QuietTransport {
  // Oldest first. The size doubles as the amount in progress, so a request counts as running until
  // it is answered or taken out.
  std::vector<Request> waiting;
  ToldRequests() { ControllersManager::Instance().AddController(this); }
  void SendRequest(Request request) override { waiting.push_back(request); }
  int InProgressRequestsAmount() const override { return static_cast<int>(waiting.size()); }

  // Each route is followed by a space, the last one too, which is why expected strings end in one.
  // No waiting request gives "".
  std::string Keys() const {
    std::string keys;
    for (const auto& request : waiting) keys += request->route + " ";
    return keys;
  }
  // Settles the oldest request with status 200. The models hear of it before the callback does, so
  // the callback finds them up to date. Something must be waiting, as front() of an empty vector
  // is undefined.
  void Answer(const std::string& body) {
    Request request = waiting.front();
    // Taken off the queue before anyone hears the answer: handling it may send new requests, and
    // these append to the same vector.
    waiting.erase(waiting.begin());
    ReqEvtArgs answer(request->route, 200, body);
    GameData::Instance().OnResponseReceived(answer, request);
    if (request->callback) request->callback(answer);
  }
};

// A game's index here is its digit in Picture.
constexpr const char* games[] = {"BRELLOW", "GORVESSA", "DUNMARROW", "TRAVESSIN", "ISTRELLE", "VESSOMAR"};

// "VSH": a tall, a single and a wide tile.
std::string TilesOf(const std::string& sizes) {
  Json list = Json::List();
  // Letters other than V and H give a single tile. Six letters are the limit, because each takes
  // its name from games by index.
  for (size_t i = 0; i < sizes.size(); ++i)
    list.Add(Json::Object({{"type", games[i]},
                           {"size", sizes[i] == 'V'   ? "DOUBLE_V"
                                    : sizes[i] == 'H' ? "DOUBLE_H"
                                                      : "SINGLE"},
                           {"order", i}}));
  return Json::Object({{"list", list}}).Write();
}

// Delivers an answer nobody asked for: the request is made on the spot, and what waits in casino
// stays there.
void Tell(const Route& route, const std::string& body) {
  GameData::Instance().OnResponseReceived(ReqEvtArgs(route.name, 200, body), Make(GET, route));
}

// The world is declared first and so destroyed last, after the pages and the request queue. Both
// pointers stay null until Open.
struct Lobby : testing::Test {
  World world;
  FakePages pages;
  ToldRequests casino;
  Object* page = nullptr;
  LobbyGamePanelController* grid = nullptr;

  // Models may be told their answers before or after this; the tests do both. The half second at
  // the end gives the page time to build its panels.
  void Open() {
    Object* screen =
        Template::FromJson(
            *Json::Parse(
                R"({"components": [{"is": "Canvas"}], "children": [{"from": "lobby/LobbyPage", "name": "Lobby"}]})"))
            .Build(nullptr);
    page = screen->Child("Lobby");
    page->Get<Canvas>()->SetEnabled(true);
    grid = page->Get<LobbyGamePanelController>();
    world.Run(0.5f);
  }
  Object* Columns() const { return page->Child("Items/Scroll/Viewport/Columns"); }
  // The game must have a panel in the grid, since the pointer is followed unchecked. A panel of
  // another class makes the cast throw.
  LobbyGamePanel& TileOf(PageId game) const { return dynamic_cast<LobbyGamePanel&>(*grid->GetLobbyPanel(game)); }

  // Columns from left to right, "01 2(34)": the tiles of each from the top, rows in brackets.
  std::string Picture() const {
    std::string picture;
    for (Object* column : Columns()->Children()) picture += (picture.empty() ? "" : " ") + PictureOf(column);
    return picture;
  }
  // A child without a tile is taken for a row and drawn by the same method in brackets. "0(12)" is
  // thus a wide tile with two singles side by side beneath it.
  static std::string PictureOf(Object* parent) {
    std::string picture;
    for (Object* child : parent->Children()) {
      auto* tile = child->Get<LobbyGamePanel>();
      if (!tile) {
        // Childless objects leave no mark, so a row that has lost its tiles doesn't show up as
        // "()".
        if (child->ChildCount()) picture += "(" + PictureOf(child) + ")";
        continue;
      }
      // The case is ignored because the casino writes BRELLOW where the page is called Brellow.
      for (size_t i = 0; i < std::size(games); ++i)
        if (SameIgnoringCase(games[i], NameOf(tile->GetPanelPageId()))) picture += std::to_string(i);
    }
    return picture;
  }
};

}  // namespace

TEST_F(Lobby, TilesArePackedIntoColumns) {
  Open();
  // Later tiles fill gaps left by earlier ones. In "SVS" the tall tile 1 doesn't fit under 0 and
  // opens a column, then 2 goes back beneath 0: "02 1". In "SHS" tile 2 joins 0 in a row and the
  // wide tile 1 lies below: "(02)1".
  for (auto [sizes, picture] : {std::pair{"SSS", "01 2"},
                                {"VSSS", "0 12 3"},
                                {"SVS", "02 1"},
                                {"HSS", "0(12)"},
                                {"SHS", "(02)1"},
                                {"HHS", "0(1) 2"},
                                {"VSSHSS", "0 12 3(45)"}}) {
    Tell(ServiceRequests::tiles, TilesOf(sizes));
    // The grid is rebuilt by hand so that each case starts without the panels of the one before.
    grid->ClearLobby();
    grid->CreateLobbyPanels();
    world.Run(0.1f);
    EXPECT_EQ(Picture(), picture) << sizes;
    // The picture shows order and nesting alone, so the real rectangles are compared as well, from
    // the corner in world space and the size.
    for (const auto* tile : Columns()->GetAllBelow<LobbyGamePanel>())  // none lies on another
      for (const auto* other : Columns()->GetAllBelow<LobbyGamePanel>())
        EXPECT_TRUE(tile == other ||
                    !Area(tile->Host()->World()(tile->Host()->LocalArea().min), tile->Host()->Size())
                         .Overlaps({other->Host()->World()(other->Host()->LocalArea().min), other->Host()->Size()}))
            << sizes;
  }
}

TEST_F(Lobby, TheCasinoChangesLooksAndSizesWhileItStandsThere) {
  FakePlayer player;
  player.remoteService = "default";
  auto* remote = FakeRemoteConfig::Build();
  Open();
  // Told after Open and without a call to the grid: the page has to notice by itself.
  Tell(ServiceRequests::tiles, TilesOf("VSS"));
  world.Run(0.3f);
  EXPECT_EQ(Picture(), "0 12");
  remote->Send({{"reskin_games_config", R"({"reskinGames": [
    {"mainGameName": "brellow", "size": "SINGLE"},
    {"mainGameName": "gorvessa", "reskinGameName": "nessarin", "isReskinReplacingMainGame": true, "size": "DOUBLE_V"}]})"}});
  world.Run(0.3f);
  // The config overrides the sizes of the list, V S S becoming S V S, which packs as in the test
  // above.
  EXPECT_EQ(Picture(), "02 1");
  // The replacing look redirects the pictures too: gorvessa now takes them from the folder of
  // nessarin.
  EXPECT_EQ(core::PictureOf(GameOf("gorvessa"), "tile_single"), "games/nessarin/tile_single");
}

// As tiles do that stand for something the casino doesn't offer now, and does again later.
TEST_F(Lobby, ATileThatHidesItselfLeavesNoGap) {
  Tell(ServiceRequests::tiles, TilesOf("VSSS"));
  Open();
  // 500 lies between the height of a single tile and that of a tall one.
  auto isTall = [&](PageId game) { return TileOf(game).Host()->Size().y > 500; };
  auto left = [&](PageId game) { return TileOf(game).Host()->WorldCenter().x; };
  float first = left(GameOf("brellow").page), second = left(GameOf("dunmarrow").page);
  // The start is "0 12 3". With 0 and 1 hidden, 2 grows to the full height and its column moves to
  // where 0 stood, while 3 stays single. Shown again, they must all return to their places.
  for (bool hides : {true, false}) {
    TileOf(GameOf("brellow").page).Host()->SetActive(!hides);
    TileOf(GameOf("gorvessa").page).Host()->SetActive(!hides);
    world.Run(0.1f);
    EXPECT_EQ(isTall(GameOf("dunmarrow").page), hides);
    EXPECT_FALSE(isTall(GameOf("travessin").page));
    EXPECT_NEAR(left(GameOf("dunmarrow").page), hides ? first : second, 1);
  }
}

TEST_F(Lobby, ATapOpensTheGameAndADragScrolls) {
  Tell(ServiceRequests::tiles, TilesOf("VSSHSS"));
  Tell(ServiceRequests::lobby, R"({"games": [{"name": "BRELLOW"}, {"name": "GORVESSA", "locked": true}]})");
  Open();
  Object* brellow = TileOf(GameOf("brellow").page).Host();
  // The drag starts on an open game's tile, so it would count as a tap if the two weren't told
  // apart.
  Touch::Current().Drag(brellow, {-300, 0});
  world.Run(1);
  EXPECT_EQ(pages.went, "");
  EXPECT_LT(Columns()->Rect().position.x, -200);
  // Scrolls back first, so that the tiles tapped next are on the screen again.
  page->GetBelow<LobbyScrollController>()->GoToPage(0);
  world.Run(1);
  Touch::Current().Tap(TileOf(GameOf("gorvessa").page).Host());  // closed
  world.Run(0.2f);
  EXPECT_EQ(pages.went, "");
  Touch::Current().Tap(brellow);
  world.Run(0.2f);
  EXPECT_EQ(pages.went, "Brellow ");
}

TEST_F(Lobby, IsDividedIntoPagesAsWideAsTheScreen) {
  Tell(ServiceRequests::tiles, TilesOf("HVHVHV"));
  Open();
  auto* scroll = page->GetBelow<LobbyScrollController>();
  std::vector<int> told;
  scroll->PageChanged.Subscribe(&world, [&](int index) { told.push_back(index); });
  const float wide = Columns()->Parent()->Size().x;
  const float end = Columns()->Size().x - wide;  // less than two screens further
  // Page numbers out of range are clamped: 7 leads to the last page, which stops at the end of the
  // columns instead of a full screen further, and -1 leads to the first.
  for (auto [index, place] : {std::pair{7, end}, {1, wide}, {-1, 0.0f}}) {
    scroll->GoToPage(index);
    world.Run(0.4f);
    EXPECT_NEAR(-Columns()->Rect().position.x, place, 1) << index;
  }
  // Listeners are told the clamped page, 2 and not 7.
  EXPECT_EQ(told, (std::vector{2, 1, 0}));

  scroll->GoToPage(2);
  world.Run(0.05f);
  // The finger comes down 0.05 into the move and pulls 400 to the right, back towards the first
  // page. The drag has to cancel the move, or the lobby would still end up on page 2.
  Touch::Current().Drag({700, 200}, {1100, 200});  // the player wants to stay
  world.Run(1.5f);
  EXPECT_EQ(scroll->CurrentPage(), 0);
  EXPECT_NEAR(Columns()->Rect().position.x, 0, 1);
}

TEST_F(Lobby, AnswersComeInAnyOrderAndAnotherPlayerSeesAnotherLobby) {
  Tell(ServiceRequests::lobby, R"({"games": [{"name": "GORVESSA", "started": true}]})");
  Open();
  EXPECT_EQ(Picture(), "");
  casino.Answer(TilesOf("SS"));  // late, and asked for once more
  // An answer without a list must not empty the grid that the one before has filled.
  casino.Answer("{}");
  world.Run(0.5f);
  EXPECT_EQ(Picture(), "01");
  // The status was told before there were any tiles, so a tile has to pick it up when it is
  // created.
  EXPECT_EQ(TileOf(GameOf("gorvessa").page).GetLobbyStatus(), LobbyGameStatus::Recovery);
  Tell(ServiceRequests::lobby, R"({"games": [{"name": "GORVESSA", "locked": true}]})");
  // No time passes in between: tiles that already stand there change with the answer itself.
  EXPECT_EQ(TileOf(GameOf("gorvessa").page).GetLobbyStatus(), LobbyGameStatus::Locked);

  Tell({"Session", "/"}, R"({"accessToken": "A", "refreshToken": "R", "demo": true, "userId": 5})");
  EXPECT_EQ(casino.Keys(), "LobbyTilesPromo LobbyTiles ");
  Tell({"Session", "/"}, R"({"accessToken": "B", "refreshToken": "R", "demo": false, "userId": 6})");  // meanwhile
  // The first round settles the two requests made for player 5, the second those that follow. The
  // lobby must end with "VSS", drawn as "0 12"; the outdated "VS" would give "0 1".
  for (const char* tiles : {"VS", "VSS"}) {
    casino.Answer("{}");
    casino.Answer(TilesOf(tiles));
  }
  EXPECT_EQ(casino.Keys(), "ShortLobbyInfo ShortLobbyInfo ");
  world.Run(0.5f);
  EXPECT_EQ(Picture(), "0 12");
  casino.Answer(R"({"games": [{"name": "GORVESSA", "locked": false}]})");
  world.Run(0.1f);
  EXPECT_EQ(TileOf(GameOf("gorvessa").page).GetLobbyStatus(), LobbyGameStatus::Normal);
}

TEST_F(Lobby, EachLookOfAPairCanBeAFavourite) {
  Tell(ServiceRequests::tiles, R"({"list": [{"type": "YORVALIN", "size": "DOUBLE_H", "order": 1}]})");
  Open();
  auto* filter = page->Get<FavoriteLobbyController>();
  // The casino lists YORVALIN alone, yet the filter has to show a tile for each of the two pages
  // it is given.
  filter->OpenFilterLobby({GameOf("nessarin").page, GameOf("yorvalin").page});
  world.Run(1);
  auto tiles = page->Child("Filtered")->GetAllBelow<LobbyGamePanel>();
  // Asserted rather than expected, because the code below indexes the tiles and must not run
  // without them.
  ASSERT_EQ(tiles.size(), 2u);
  Touch::Current().Tap(tiles[0]->Host());
  world.Run(0.2f);
  EXPECT_EQ(pages.went, "Yorvalin(?) ");
}

// He was quicker than the casino's answer.
TEST_F(Lobby, AnOpenFilterFollowsTheGames) {
  Tell(ServiceRequests::tiles, TilesOf("SS"));
  Open();
  page->Get<FavoriteLobbyController>()->OpenFilterLobby({GameOf("brellow").page, GameOf("gorvessa").page});
  world.Run(1);
  // The filter is already open when the statuses come, so its own tiles have to follow the model,
  // not just those of the grid.
  Tell(ServiceRequests::lobby,
       R"({"games": [{"name": "BRELLOW", "started": true}, {"name": "GORVESSA", "locked": true}]})");
  world.Run(0.3f);
  auto tiles = page->Child("Filtered")->GetAllBelow<LobbyGamePanel>();
  ASSERT_EQ(tiles.size(), 2u);
  EXPECT_EQ(tiles[0]->GetLobbyStatus(), LobbyGameStatus::Recovery);
  EXPECT_EQ(tiles[1]->GetLobbyStatus(), LobbyGameStatus::Locked);
}

TEST(SmartGrid, PacksFirstFit) {
  World world;
  struct Case {
    // The settings are raw JSON pasted in behind the spacing, hence the leading comma. The picture
    // gives column and row of each tile, then the size of the whole grid.
    const char *settings, *tiles, *picture;
  };
  for (const Case& one :
       {Case{"", "HSSVS", "0,0 2,0 0,1 1,1 2,1 of 3x3"},
        {R"(, "constraint": "FixedColumnCount", "constraintCount": 1)", "HS", "0,0 0,1 of 1x2"},
        {R"(, "constraint": "FixedRowCount", "constraintCount": 1)", "VSH", "0,0 1,0 2,0 of 4x1"},
        {R"(, "constraint": "FixedRowCount", "startAxis": "Vertical")", "SSS", "0,0 0,1 1,0 of 2x2"}}) {
    Json children = Json::List();
    for (char tile : std::string(one.tiles))
      children.Add(*Json::Parse(R"({"components": [{"is": "TileSize", "type": ")" +
                                std::string(tile == 'H'   ? "doubleHTile"
                                            : tile == 'V' ? "doubleVTile"
                                                          : "singleTile") +
                                "\"}]}"));
    Json json =
        *Json::Parse(R"({"rect": {"size": [320, 400]}, "components": [{"is": "SmartGridLayoutGroup", "spacing": 10)" +
                     std::string(one.settings) + "}]}");
    Object* grid = Template::FromJson(json.Set("children", children)).Build(nullptr);
    // Lays the children out at once, without running the world, so that their sizes can be
    // compared with the packing below.
    layout::Rebuild(grid);
    auto pack = grid->Get<SmartGridLayoutGroup>()->Pack();
    std::string picture;
    for (size_t i = 0; i < pack.Positions.size(); ++i) {
      auto cell = pack.Positions[i];
      picture += std::to_string(cell.column) + "," + std::to_string(cell.row) + " ";
      EXPECT_EQ(grid->ChildAt(static_cast<int>(i))->Size(),
                grid->Get<SmartGridLayoutGroup>()->GetCellSizeWithSpan(pack.Spans[i]))
          << one.tiles;
    }
    EXPECT_EQ(picture + "of " + std::to_string(pack.Columns) + "x" + std::to_string(pack.Rows), one.picture)
        << one.settings;
  }
}

// What the player chose last stays, whatever list was on its way, and nothing is switched back and forth.
TEST_F(Lobby, AFavouriteOutlivesOlderListsAndLostAnswers) {
  auto* favourites = Object::New("Favourites", nullptr)->Add<FavoriteItemsController>();
  // Tells the complete list of favourites; an empty string means that there are none.
  auto list = [](const std::string& names) { Tell(ServiceRequests::lobby, R"({"favouriteGames": [)" + names + "]}"); };
  // What one player was choosing is no wish of the next.
  Tell({"Session", "/"}, R"({"accessToken": "A", "refreshToken": "R", "demo": false, "userId": 5})");
  favourites->AddItem(GameOf("brellow").page);
  // Taken out instead of answered, so that its failure can arrive after the player has changed.
  Request former = std::exchange(casino.waiting, {}).front();
  Tell({"Session", "/"}, R"({"accessToken": "B", "refreshToken": "R", "demo": false, "userId": 6})");
  EXPECT_FALSE(favourites->IsFavoriteTile(GameOf("brellow").page));
  // Arguments without status and body stand for a lost answer. This one belongs to player 5 and
  // must not make the code ask or send anything for player 6.
  former->callback(ReqEvtArgs(former->route));
  list("\"Brellow\"");
  EXPECT_TRUE(favourites->IsFavoriteTile(GameOf("brellow").page));
  EXPECT_EQ(casino.Keys(), "");
  list("");

  favourites->AddItem(GameOf("brellow").page);
  casino.Answer("{}");
  list("");  // asked for before
  EXPECT_TRUE(favourites->IsFavoriteTile(GameOf("brellow").page));
  EXPECT_EQ(casino.Keys(), "");
  // For a while after a change, a list that contradicts it is taken for an older one. After a step
  // of 31 the same empty list is believed.
  world.Step(31);
  list("");  // removed on another phone
  EXPECT_FALSE(favourites->IsFavoriteTile(GameOf("brellow").page));

  // A lost answer leaves open whether the change reached the casino, so both outcomes are played.
  // The list is asked for at once and, when that fails too, again after a step of 6.
  for (bool wasDone : {true, false}) {
    favourites->AddItem(GameOf("brellow").page);
    Request lost = std::exchange(casino.waiting, {}).front();
    lost->callback(ReqEvtArgs(lost->route));
    EXPECT_EQ(casino.Keys(), "ShortLobbyInfo ");
    Request question = std::exchange(casino.waiting, {}).front();
    question->callback(ReqEvtArgs(question->route));  // lost, too
    world.Step(6);
    EXPECT_EQ(casino.Keys(), "ShortLobbyInfo ");
    casino.waiting.clear();
    list(wasDone ? "\"Brellow\"" : "");
    EXPECT_TRUE(favourites->IsFavoriteTile(GameOf("brellow").page));
    // If the list has the favourite, nothing is left to do; if not, the change is sent again. The
    // player sees his choice in both cases.
    EXPECT_EQ(casino.Keys(), wasDone ? "" : "FavoriteStateChange ");
    if (!wasDone) {  // the casino goes on failing: it isn't asked in a circle
      Request again = std::exchange(casino.waiting, {}).front();
      again->callback(ReqEvtArgs(again->route));
      EXPECT_EQ(casino.Keys(), "");
      // The next question comes only after a longer pause, here within a step of 61.
      world.Step(61);
      EXPECT_EQ(casino.Keys(), "ShortLobbyInfo ");
    }
    casino.waiting.clear();
    list("");
  }
}
