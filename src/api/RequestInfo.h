#pragma once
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

// What renews his token: another one after each sign-in, and after a change of the password.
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
  bool tellsRefusal = false;        // whoever asks says himself why it was refused: the common sentences aren't shown
  bool isQuiet = false;             // nor is the player asked to repeat it: a lost answer comes to the callback
  bool ignoreErrorHandler = false;  // nor is anything reported, and nobody is signed out
  // It buys, pays, plays, claims or confirms: nothing ever sends it a second time, and a lost answer comes to the
  // callback.
  bool once = false;
  long long player = CurrentPlayer();      // who asks: it is never sent for anybody else
  std::string token = CurrentToken();      // which he signs with
  std::string session = CurrentSession();  // that it belongs to
  bool needShard = false;                  // goes to the second gateway
  // What its answer told of his money, once the model that keeps it has taken it. Part: not all, or out of date.
  enum class Purse { Nothing, Part, Whole };
  mutable Purse purse = Purse::Nothing;
  TellMore tellMore;         // below the sentence that told him why it was refused
  bool wasLost = false;      // once before: what comes now may be the answer to a repetition
  bool wasReached = false;   // and then something came, though no answer: the line is fine
  bool wasRepeated = false;  // because the player said so
  std::chrono::steady_clock::time_point sent = std::chrono::steady_clock::now();

  std::string ToString() const;  // "type GET key GetProfile"
};

// It moves money or counts: see `RequestInfo::once`. Also for questions whose asker tells himself that nothing came.
inline Request Once(Request request) {
  request->once = true;
  return request;
}

// Nobody waits for it, or whoever asks sees to failures himself.
inline Request Quietly(Request request) {
  request->isQuiet = true;
  return request;
}

// The same, and the failures are no news to anybody else.
inline Request Unreported(Request request) {
  request->ignoreErrorHandler = true;
  return Quietly(std::move(request));
}

}  // namespace api
