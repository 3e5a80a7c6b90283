#include "engine/base/Text.h"
#include "standin/House.h"

// The albums of pictures in pieces: a card that wins in Morrintal brings its piece, at its bet. Whoever comes has a
// whole picture and half of the next one at a bet of 1.
namespace standin {
namespace {

constexpr int collections = 3, pieces = 6, piecesOfLast = 9;
constexpr const char* album = "morrintal";

struct Album {
  // By collection and bet.
  std::map<std::pair<int, Cents>, std::set<int>> found = {{{1, 100}, {0, 1, 2, 3, 4, 5}}, {{2, 100}, {0, 2, 3}}};
  int active = 2;
};

Json Write(const Album& own, const Json& bets) {
  Json all = Json::List();
  for (int i = 1; i <= collections; ++i) {
    Json levels = Json::List();
    for (const Json& bet : bets.Items()) {
      auto place = own.found.find({i, ReadCents(bet)});
      Json opened = Json::List();
      if (place != own.found.end())
        for (int piece : place->second) opened.Add(piece);
      levels.Add(Json::Object({{"bet", bet}, {"opened_cards_ids", opened}, {"is_finished", opened.Size() == pieces}}));
    }
    all.Add(Json::Object({{"ordinal", i},
                          {"name", "Picture " + std::to_string(i)},
                          {"is_active", i == own.active},
                          {"is_finished", i < own.active},
                          {"puzzles_count", i < collections ? pieces : piecesOfLast},
                          {"bets_fill_rate", levels}}));
  }
  return Json::Object({{"server_id", album}, {"collections", all}});
}

const bool open = House::Open([](House& house) {
  auto albums = std::make_shared<std::map<int, Album>>();
  Json bets = *Json::Parse("[0.5, 1, 2, 5, 10, 20, 50]");
  house.Played([=](Bet& bet) {
    if (bet.player.demo || !engine::SameIgnoringCase(bet.game, album) || bet.answer["playPrize"].Double() <= 0) return;
    Album& own = (*albums)[bet.player.userId];
    auto& found = own.found[{own.active, bet.amount}];
    found.insert(static_cast<int>(bet.answer["input"].Int()) - 1);
    if (found.size() == pieces && own.active < collections) ++own.active;
  });
  house.Answer("GET /api/v2/slots/collections", [=](Visit& visit) {
    return Json::Object({{"albums", Json::List({Write((*albums)[visit.player->userId], bets)})}});
  });
  house.Answer("GET /api/v2/slots/collections/*", [=](Visit& visit) {
    if (visit.stars[0] != album) throw Refusal(404, "ALBUM_NOT_FOUND");
    return Write((*albums)[visit.player->userId], bets);
  });
});

}  // namespace
}  // namespace standin
