#include "features/lootboxes/BoxRequests.h"

namespace features::lootboxes {
namespace {

Json Opening(float bet, const Json& input) {
  Json body = Json::Object({{"bet", bet}});
  return input.IsNull() ? body : body.Set("input", input);
}

}  // namespace

Request BoxRequests::GetMysteryBoxID(float bet, const Json& input) {
  return Once(Make(POST, Key::GetMysteryBox, Opening(bet, input)));
}

Request BoxRequests::GetSuperMysteryBoxID(float bet, const Json& input) {
  return Once(Make(POST, Key::GetSuperMysteryBox, Opening(bet, input)));
}

}  // namespace features::lootboxes
