/*
 * Lays out the games with sparks as tiles in two rows and scrolls to the first that is still
 * unplayed. SetData returns the old tiles to the pool, takes new ones and then starts the
 * scrolling, which waits for the layout. A played game's tile is dimmed and can't be pressed; any
 * other opens its game.
 */
#include "features/sparks/GamesWithSparksPart.h"

#include "core/Analytic.h"
#include "core/games/GamePicture.h"
#include "lobby/games/LobbyGameContainer.h"
#include "shell/pages/IPageNavigator.h"

namespace features::sparks {
namespace {

const Component::Known<GamesWithSparksPart> known;
const Component::Known<GameWithSparksTemplate> tileKnown;

}  // namespace

void GamesWithSparksPart::OnCreate() { pool = std::make_unique<ObjectPool>(tile, Host()); }

void GamesWithSparksPart::SetData(const std::vector<GameWithSparksData>& games) {
  // The list is emptied as the old tiles go back, so none of them can be recycled twice.
  for (const auto& old : std::exchange(tiles, {})) ObjectPool::Recycle(old);
  shown = games;
  for (size_t i = 0; i < games.size(); ++i) {
    // Games 0, 2, 4 go to the top row and 1, 3, 5 to the bottom, so each pair makes a column.
    auto* made = pool->Take<GameWithSparksTemplate>(i % 2 ? parentBottom : parentTop);
    // A tile from the pool may still have its old place among its siblings; moving it last keeps
    // the order of the games.
    made->Host()->SetAsLast();
    made->SetTemplate(games[i]);
    tiles.emplace_back(made->Host());
  }
  ShowFirstUnplayed();
}

Routine GamesWithSparksPart::ShowFirstUnplayed() {
  co_await EndOfFrame();  // they have their places then
  auto first = std::ranges::find(shown, false, &GameWithSparksData::Played);
  // How far the content can move; at 0 or less everything fits, and the division below is avoided.
  float room = scroll->Content()->Size().x - scroll->Viewport()->Size().x;
  if (first == shown.end() || room <= 0) co_return;
  if (scroll->GetNormalizedPosition().x > 0.01f) co_return;  // he looks at others: the raffle is asked for again
  float columns = std::ceil(static_cast<float>(shown.size()) / 2);
  float column = static_cast<float>((first - shown.begin()) / 2);
  // Puts the column at the left edge as far as the end allows. With 7 games there are 4 columns;
  // game 2 is in column 1, so a content 1200 wide in a viewport of 600 gives 1200 * 1 / 4 / 600 =
  // 0.5.
  scroll->SetHorizontalPosition(std::clamp(scroll->Content()->Size().x * column / columns / room, 0.0f, 1.0f));
}

void GameWithSparksTemplate::OnCreate() {
  Ref(Get<Button>())->Clicked.Subscribe(this, &GameWithSparksTemplate::OnClick);
}

void GameWithSparksTemplate::SetTemplate(const GameWithSparksData& data) {
  game = data;
  const Game& known = GameOf(game.GameWithSpark);
  std::string title = core::TitleOf(known);
  labelSlot->SetText(title.empty() ? NameOf(game.GameWithSpark) : title);
  image->SetPictureName(core::PictureOf(known, "tile_single"));
  generalCanvasGroup->SetAlpha(game.Played ? 0.5f : 1);
  Need<Button>()->SetInteractable(!game.Played);
}

void GameWithSparksTemplate::OnClick() {
  if (game.Played) return;
  Analytic::Send({"mq_sparks_open_sparks_slot", {{{"GameID", game.GameWithSpark}}}});
  OpenPage(core::ShownLook(game.GameWithSpark));
}

}  // namespace features::sparks
