/*
 * Asks the features that registered whether an answer concerns their play, and lets one of them
 * recover it.
 */
#include "shell/network/HiddenRecoveryManager.h"

#include "engine/base/Log.h"

namespace shell {

const Component::Known<HiddenRecoveryManager> known;

bool HiddenRecoveryManager::CheckHiddenRecover(const ReqEvtArgs& answer) {
  std::vector<IHiddenRecover*> claiming;
  for (const auto& handler : hiddenRecovers)
    if (handler && handler->Condition(answer)) claiming.push_back(handler);
  // All are asked before one acts, so that a double claim is noticed; the one registered first
  // wins.
  if (claiming.size() > 1) MQLogger::LogError("Two item with HiddenRecover should be Recover, Recover First");
  if (!claiming.empty()) claiming.front()->Recover(answer);
  return !claiming.empty();
}

}  // namespace shell
