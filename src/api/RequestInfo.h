#pragma once
#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "api/ReqEvtArgs.h"
#include "api/Route.h"
#include "core/IPlayer.h"
#include "core/names/TypeRequest.h"
#include "engine/net/Http.h"

namespace api {

// Bind it with engine::WhileAlive: the player may have left the page when the answer comes.
using AnswerHandler = std::function<void(const ReqEvtArgs&)>;
// Adds a line below a sentence that the player reads, unless he has closed it.
using TellMore = std::function<void(const std::string& more)>;

struct RequestInfo;
using Request = std::shared_ptr<RequestInfo>;

// The refresh token. It changes with each sign-in and when the password changes.
inline std::string CurrentSession() { return IPlayer::Current ? IPlayer::Current->RefreshToken() : ""; }

// One request to the casino. It is never copied on its way: what was held back or is sent again is this very object.
// `Make` makes it (api/requests/Make.h), and it goes by `Ask` (api/Asking.h).
struct RequestInfo {
  TypeRequest type = TypeRequest::GET;
  std::string route;               // its name
  std::string subUrl;              // path and query, behind the address of the servers
  Json body;                       // null: none
  std::vector<HttpPart> formData;  // of an upload
  AnswerHandler callback;
  bool tellsRefusal = false;        // the code that asks explains a refusal itself; no common popup does
  bool isQuiet = false;             // and no popup offers to repeat it: a lost answer goes to the callback
  bool ignoreErrorHandler = false;  // and a refusal isn't reported, nor does it sign the player out
  // It buys, pays, plays, claims or confirms: nothing ever sends it a second time, and a lost answer comes to the
  // callback.
  bool once = false;
  // It does nothing a second time: until then (`Time().real`) a lost one is sent again by itself, and only after that the
  // player is asked.
  double repeatsUntil = 0;
  long long player = CurrentPlayer();      // who plays now; the request is never sent for another player
  std::string token = CurrentToken();      // the access token that it is sent with
  std::string session = CurrentSession();  // that it belongs to
  bool needShard = false;                  // goes to the second gateway
  // What the answer said of the player's balances, once the model has taken them over. Part: not all, or out of date.
  enum class BalanceUpdate { Nothing, Part, Whole };
  mutable BalanceUpdate balanceUpdate = BalanceUpdate::Nothing;
  TellMore tellMore;         // adds to the popup that explains a refusal
  bool wasLost = false;      // an earlier try got no answer: this one may answer a repetition
  bool wasReached = false;   // something came back, though no usable answer: the connection works
  bool wasRepeated = false;  // the player has tapped "Retry"
  std::chrono::steady_clock::time_point sent = std::chrono::steady_clock::now();

  std::string ToString() const;  // "type GET key GetProfile"
};

// For a request that moves money or counts, see `RequestInfo::once`. Also for questions whose callback handles a lost
// answer.
inline Request Once(Request request) {
  request->once = true;
  return request;
}

// No popup tells of a failure: the player doesn't wait for it, or the callback tells.
inline Request Quietly(Request request) {
  request->isQuiet = true;
  return request;
}

// The same, and failures aren't reported either.
inline Request Unreported(Request request) {
  request->ignoreErrorHandler = true;
  return Quietly(std::move(request));
}

}  // namespace api
