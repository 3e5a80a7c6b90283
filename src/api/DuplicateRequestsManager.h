#pragma once
#include "api/INetworkTransportSystem.h"
#include "core/Manager.h"

namespace api {

// Spares the casino questions that several features ask at once, or one asks again and again. For questions without a
// body: a request is known by its key and who asks.
class DuplicateRequestsManager : public Manager {
 public:
  // Who asks while the same is under way hears the same answer.
  void SendRequestWithToken(const Request& request, AnswerHandler answered);
  // A good answer serves everybody for so long.
  void SendRequestWithTimer(const Request& request, float seconds, AnswerHandler answered);

 private:
  using Known = std::pair<RequestKey, long long>;  // the second is the player
  void Answer(Known question, const ReqEvtArgs& answer);
  struct Cached {
    ReqEvtArgs answer;
    double end;
  };
  std::map<Known, std::vector<AnswerHandler>> waiting;
  std::map<Known, Cached> cachedResponses;
};

}  // namespace api
