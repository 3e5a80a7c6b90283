#pragma once
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "api/INetworkTransportSystem.h"
#include "core/Manager.h"

namespace api {

// Sends a question only once if several features ask it at the same time, or one asks it again and again. Only for
// questions without a body: they are the same if their address and their player are.
class DuplicateRequestsManager : public Manager {
 public:
  // While the same question is under way, its answer serves this call, too.
  void SendRequestWithToken(const Request& request, AnswerHandler answered);
  // A successful answer is kept for `seconds`, and serves all calls until then.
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
