#pragma once
#include <string>

#include "core/IPlayer.h"

// Whoever plays while a test runs.
struct FakePlayer : engine::Owner, core::IPlayer {
  std::string accessToken = "access", refreshToken = "refresh", remoteService;
  bool demo = true;
  long long userId = 0;
  engine::Ref<core::IPlayer> before = Current;

  FakePlayer() { Current = this; }
  ~FakePlayer() override {  // whoever comes next is the client's own again
    if (Current == this) Current = before;
  }
  void SignIn(long long id) {
    userId = id;
    if (std::exchange(demo, false)) DemoUpdated.Raise(false);
  }
  void SignOut() {
    if (!std::exchange(demo, true)) DemoUpdated.Raise(true);
  }

  const std::string& AccessToken() const override { return accessToken; }
  const std::string& RefreshToken() const override { return refreshToken; }
  bool Demo() const override { return demo; }
  long long UserId() const override { return userId; }
  const std::string& RemoteService() const override { return remoteService; }
};
