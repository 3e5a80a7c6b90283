#include "standin/House.h"

namespace standin {
namespace {

// The hints that each player has seen.
const bool tutorials = House::Open([](House& house) {
  house.Answer("GET /api/v2/tutorial", [](Visit& visit) {
    const Json& seen = visit.player->kept["viewedTips"];
    return Json::Object({{"viewedTips", seen.IsNull() ? Json::List() : seen}});
  });
  house.Answer("POST /api/v2/tutorial", [](Visit& visit) {
    visit.player->kept.At("viewedTips").Add(visit.body["tipKey"]);
    return Json::Object();
  });
});

}  // namespace
}  // namespace standin
