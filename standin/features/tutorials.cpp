#include "standin/House.h"

namespace standin {
namespace {

// The hints that each player has seen.
const bool tutorials = House::Open([](House& house) {
  auto seen = std::make_shared<std::map<int, Json>>();
  house.Answer("GET /api/v2/tutorial", [=](Visit& visit) {
    Json& own = (*seen)[visit.player->userId];
    return Json::Object({{"viewedTips", own.IsNull() ? Json::List() : own}});
  });
  house.Answer("POST /api/v2/tutorial", [=](Visit& visit) {
    (*seen)[visit.player->userId].Add(visit.body["tipKey"]);
    return Json::Object();
  });
});

}  // namespace
}  // namespace standin
