#include "features/lootboxes/BoxRequests.h"

namespace features::lootboxes {
namespace {

Json Opening(Decimal bet, const Json& input) {
  Json body = Json::Object({{"bet", bet}});
  return input.IsNull() ? body : body.Set("input", input);
}

}  // namespace

Request BoxRequests::GetMysteryBoxID(Decimal bet, const Json& input) {
  return Once(Make(POST, box, Opening(bet, input)));
}

Request BoxRequests::GetSuperMysteryBoxID(Decimal bet, const Json& input) {
  return Once(Make(POST, superBox, Opening(bet, input)));
}

}  // namespace features::lootboxes
