#include "engine/base/Text.h"
#include "standin/House.h"

// The albums of pictures in pieces: a card that wins in Morrintal brings its piece, at its bet. Once the picture has
// that one, it brings the next that is missing. When a picture is whole, the next one begins at this bet. In the kept
// "albums" each bet has its pictures: {"1.00": [[0, 1], []]}.
namespace standin {
namespace {

constexpr const char* album = "morrintal";
constexpr size_t pieces[] = {6, 6, 9};
constexpr size_t pictures = std::size(pieces);

const Json& Found(const Player& player, const std::string& bet, size_t picture) {
  return player.kept["albums"][bet][picture];
}

// The one that he fills at this bet; none: all are whole.
size_t OpenPicture(const Player& player, const std::string& bet) {
  size_t open = 0;
  while (open < pictures && Found(player, bet, open).Size() >= pieces[open]) ++open;
  return open;
}

void Add(Player& player, const std::string& bet, int card) {
  const size_t open = OpenPicture(player, bet);
  if (open == pictures) return;
  Json& own = player.kept.At("albums").At(bet);
  while (own.Size() < pictures) own.Add(Json::List());
  auto& found = own.Items()[open].Items();
  int piece = std::clamp(card - 1, 0, int(pieces[open]) - 1);
  if (std::ranges::count(found, Json(piece)))
    for (piece = 0; std::ranges::count(found, Json(piece));) ++piece;
  found.push_back(piece);
  if (found.size() == pieces[open]) player.kept.Set("wholePictures", player.kept["wholePictures"].Int() + 1);
}

Json Write(const Player& player, const Json& bets) {
  const size_t open = OpenPicture(player, player.kept["albumBet"].Text("1.00"));
  Json all = Json::List();
  for (size_t i = 0; i < pictures; ++i) {
    Json levels = Json::List();
    for (const Json& bet : bets.Items()) {
      const Json& found = Found(player, MoneyText(ReadCents(bet)), i);
      levels.Add(Json::Object({{"bet", bet},
                               {"opened_cards_ids", found.IsNull() ? Json::List() : found},
                               {"is_finished", found.Size() >= pieces[i]}}));
    }
    all.Add(Json::Object({{"ordinal", i + 1},
                          {"name", "Picture " + std::to_string(i + 1)},
                          {"is_active", i == open},
                          {"is_finished", i < open},
                          {"puzzles_count", pieces[i]},
                          {"bets_fill_rate", levels}}));
  }
  return Json::Object({{"server_id", album}, {"collections", all}});
}

const bool open = House::Open([](House& house) {
  const Json bets = *Json::Parse("[0.5, 1, 2, 5, 10, 20, 50]");
  house.Played([](Bet& bet) {
    if (bet.player.demo || !engine::SameIgnoringCase(bet.game, album)) return;
    const std::string amount = MoneyText(bet.amount);
    bet.player.kept.Set("albumBet", amount);
    if (bet.answer["playPrize"].Double() > 0) Add(bet.player, amount, int(bet.answer["input"].Int()));
  });
  house.Answer("GET /api/v2/slots/collections",
               [=](Visit& visit) { return Json::Object({{"albums", Json::List({Write(*visit.player, bets)})}}); });
  house.Answer("GET /api/v2/slots/collections/*", [=](Visit& visit) {
    if (visit.stars[0] != album) throw Refusal(404, "ALBUM_NOT_FOUND");
    return Write(*visit.player, bets);
  });
});

}  // namespace
}  // namespace standin
