#include "app/web/WebAuth.h"

#include "core/ControllersManager.h"

namespace app {

const Component::Known<WebAuth> known("WebAuth");

void WebAuth::OnCreate() {
  ControllersManager::Instance().AddController(this);
  Host()->SurviveSceneLoads();
}

void WebAuth::SetToken(const std::string& json) {
  response = ReadRecord<TokenResponse>(Json::Parse(json).value_or(Json()));
  OnTokenUpdated.Raise(*response);
}

}  // namespace app
