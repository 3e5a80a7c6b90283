/*
 * Stores what the page sends before raising it, so late listeners can read Response; text that
 * doesn't parse is read as an empty Json.
 */
#include "app/web/WebAuth.h"

namespace app {

const Component::Known<WebAuth> known;

void WebAuth::OnCreate() { Host()->SurviveSceneLoads(); }

void WebAuth::SetToken(const std::string& json) {
  response = ReadRecord<TokenResponse>(Json::Parse(json).value_or(Json()));
  TokenUpdated.Raise(*response);
}

}  // namespace app
