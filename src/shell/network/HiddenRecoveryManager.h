#pragma once
#include <vector>

#include "api/ReqEvtArgs.h"
#include "core/Manager.h"

namespace shell {

// A feature that can finish an interrupted play of its own without a word to the player.
class IHiddenRecover {
 public:
  virtual ~IHiddenRecover() = default;
  virtual bool Condition(const ReqEvtArgs& answer) const = 0;  // it was this feature's request
  virtual void Recover(const ReqEvtArgs& answer) = 0;
};

class HiddenRecoveryManager : public Manager {
 public:
  void AddHiddenRecover(IHiddenRecover* handler) { hiddenRecovers.push_back(handler); }
  bool CheckHiddenRecover(const ReqEvtArgs& answer);  // true: a feature took it over

 private:
  std::vector<Ref<IHiddenRecover>> hiddenRecovers;
};

}  // namespace shell
