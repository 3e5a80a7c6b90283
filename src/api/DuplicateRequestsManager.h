#pragma once
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "api/INetworkTransportSystem.h"
#include "core/Manager.h"

namespace api {

// Spares the casino questions that several features ask at once, or one asks again and again. For questions without a
// body: what is asked at the same address, and by the same player, is the same.
class DuplicateRequestsManager : public Manager {
 public:
  // Who asks while the same is under way hears the same answer.
  void SendRequestWithToken(const Request& request, AnswerHandler answered);
  // A good answer serves everybody for so long.
  void SendRequestWithTimer(const Request& request, float seconds, AnswerHandler answered);

 private:
  using Known = std::tuple<TypeRequest, std::string, long long>;  // method, address and player
  void Answer(Known question, const ReqEvtArgs& answer);
  struct Cached {
    ReqEvtArgs answer;
    double end;
  };
  std::map<Known, std::vector<AnswerHandler>> waiting;
  std::map<Known, Cached> cachedResponses;
};

}  // namespace api
