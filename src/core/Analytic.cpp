/*
 * Stamps an event with the current player as it is made, and turns its values into text or JSON
 * for the collectors.
 */
#include "core/Analytic.h"

namespace core {

std::string AnalyticValue::Text() const {
  if (!name.empty()) return name;
  return value.IsObject() || value.IsArray() ? value.Write() : value.Text();
}

AnalyticEvent::AnalyticEvent(std::string name, std::optional<Data> data)
    : name(std::move(name)), data(std::move(data)) {
  // Without a player the defaults stay: user -1, demo, no token.
  if (const IPlayer* player = IPlayer::Current) {
    userId = player->UserId();
    isDemo = player->Demo();
    token = player->AccessToken();
  }
}

Json AnalyticEvent::DataJson() const {
  Json json = Json::Object();
  if (data)
    for (const auto& [key, value] : *data) json.Set(key, value.value);
  return json;
}

}  // namespace core
