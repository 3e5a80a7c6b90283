#pragma once
#include "api/ReqEvtArgs.h"
#include "api/Route.h"
#include "core/IPlayer.h"
#include "core/names/TypeRequest.h"
#include "engine/net/Http.h"

namespace api {

// Bind it with engine::WhileAlive: the player may have left the page when the answer comes.
using AnswerHandler = std::function<void(const ReqEvtArgs&)>;

struct RequestInfo;
using Request = std::shared_ptr<RequestInfo>;

// One request to the casino. It is never copied on its way: what was held back or is sent again is this very object.
// `Make` makes it (api/requests/Make.h), and it goes by `Ask` (api/Asking.h).
struct RequestInfo {
  TypeRequest type = TypeRequest::GET;
  std::string route;               // its name
  std::string subUrl;              // path and query, behind the address of the servers
  Json body;                       // null: none
  std::vector<HttpPart> formData;  // of an upload
  AnswerHandler callback;
  bool ignoreErrorHandler = false;  // lost and failed answers come to the callback, and to nobody else
  // It buys, pays, plays, claims or confirms: nothing ever sends it a second time, and a lost answer comes to the
  // callback.
  bool once = false;
  long long player = CurrentPlayer();  // who asks: it is never sent for anybody else
  std::string token = CurrentToken();  // which he signs with
  bool needShard = false;              // goes to the second gateway
  std::chrono::steady_clock::time_point sent = std::chrono::steady_clock::now();

  std::string ToString() const;  // "type GET key GetProfile"
};

// It moves money or counts: see `RequestInfo::once`. Also for questions whose asker tells himself that nothing came.
inline Request Once(Request request) {
  request->once = true;
  return request;
}

// Whoever asks sees to failures himself.
inline Request Quietly(Request request) {
  request->ignoreErrorHandler = true;
  return request;
}

}  // namespace api
