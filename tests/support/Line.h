#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "api/NetworkTransportSystem.h"
#include "api/requests/SignInRequests.h"
#include "core/ControllersManager.h"
#include "engine/scene/World.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "standin/Casino.h"
#include "support/Frames.h"

// A client without scenes that talks to a local casino. Its clocks stand still unless a test turns them.
struct Line : testing::Test {
  engine::World world;
  standin::Casino casino;
  api::NetworkManager* sender = nullptr;
  api::NetworkTransportSystem* transport = nullptr;
  std::string lost;  // the paths of requests that the player would be asked about
  api::Request lastLost;

  explicit Line(standin::Options options = {}) : casino(std::move(options)) {
    core::ControllersManager::Instance().RemoveAllControllers();
    models::GameData::Instance().ResetModels();
    auto* home = engine::Object::New("Managers", nullptr);
    sender = home->Add<api::NetworkManager>();
    transport = home->Add<api::NetworkTransportSystem>();
    transport->SetBaseUrl(casino.BaseUrl());
    for (const char* name : {"a", "b", "c", "d", "e", "f", "first", "second", "third", "fourth", "history", "mine"})
      casino.Answer(std::string("GET /api/v2/") + name, engine::Json::Object());
    for (const char* name : {"bet", "held", "pay"})
      casino.Answer(std::string("POST /api/v2/") + name, engine::Json::Object());
    transport->ResponseNoInternet.Subscribe(home, [this](const api::Request& request) {
      lost += request->subUrl + " ";
      lastLost = request;
    });
    models::GameData::Instance().Init();
  }
  ~Line() override { models::GameData::Instance().ResetModels(); }

  bool Until(const std::function<bool()>& condition) { return RunUntil(world, condition, 0); }
  void UntilIdle() {
    int quiet = 0;  // frames: what waited for an answer goes out in the next one
    EXPECT_TRUE(Until([&] { return (quiet = sender->InProgressRequestsAmount() ? 0 : quiet + 1) > 4; }));
  }
  void Enter() {
    transport->SendRequest(api::SignInRequests::AuthMessage({}, "f"));
    UntilIdle();
  }

  // The player signs in with a code; `onItsWay` runs before the answer comes; what it holds comes after it.
  void SignIn(const std::function<void()>& onItsWay = {}) {
    transport->SendRequest(api::SignInRequests::RequestCode("375291234567"));
    UntilIdle();
    casino.Hold("POST /api/v2/login");
    transport->SendRequest(api::SignInRequests::ConfirmSMSCode(casino.SentCode(), "375291234567", "f"));
    auto token = [] { return models::GetModel<models::PlayerModel>()->AccessToken(); };
    std::string before = token();
    if (onItsWay) onItsWay();
    casino.Release("POST /api/v2/login");
    EXPECT_TRUE(Until([&] { return token() != before; }));
    casino.Release();
    UntilIdle();
  }

  // The answers, as they reach the callers: "news:200 ".
  std::string heard;
  api::Request Ask(const std::string& name, api::TypeRequest type = core::TypeRequest::GET, engine::Json body = {}) {
    auto told = [this, name](const api::ReqEvtArgs& answer) {
      heard += name + ":" + std::to_string(answer.statusCode) + " ";
    };
    auto request = api::Make(type, {"Test", "/api/v2/" + name}, body);
    request->callback = told;
    transport->SendRequest(request);
    return request;
  }
  std::string Heard() { return std::exchange(heard, ""); }
};
