#pragma once
#include "api/Asking.h"
#include "api/requests/AccountRequests.h"
#include "api/requests/SignInRequests.h"
#include "support/Journey.h"

// The casino ends his session while it holds the answer to an order. He signs in again.
inline void LoseSession(Journey& his) {
  his.casino.ExpireTokens();
  his.casino.Break({.route = "POST /api/v2/auth/refresh", .word = "SESSION_EXPIRED", .status = 403});
  api::Ask(api::AccountRequests::GetProfile());
  ASSERT_TRUE(his.Until([] { return core::IsDemo(); }));
  his.casino.Release();
  his.AnswerPopup("Close");
  api::Ask(api::SignInRequests::Login("player@example.org", "lion2026", ""));
}

// He closes the client and starts it again, or changes its language.
inline void BeginAnew(Journey& his) {
  his.world->LoadScene("LoadingScene");
  ASSERT_TRUE(his.Until([&] { return his.world->SceneName() == "LoadingScene"; }));
  ASSERT_TRUE(his.ArrivesInLobby());
}
