#pragma once
#include <optional>
#include <string>

#include "app/Layers.h"
#include "core/Manager.h"
#include "engine/data/Field.h"

namespace app {

// What the page around a web build says of its player.
struct TokenResponse {
  std::string Token = field("token"), AuthScheme = field("authScheme");
  long long UserId = field("userId");
  bool IsDemo = field("demo");
  bool IsRefresh = field("isRefresh");  // the same player, a new token
};

// Takes the player from the page that a web build stands in. Nobody calls it in the phone's build.
class WebAuth : public Manager {
 public:
  void SetToken(const std::string& json);
  const std::optional<TokenResponse>& Response() const { return response; }  // nothing until the page has sent one
  Event<const TokenResponse&> TokenUpdated;

  void OnCreate() override;

 private:
  std::optional<TokenResponse> response;
};

}  // namespace app
