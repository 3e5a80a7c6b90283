#pragma once
#include <vector>

#include "api/ReqEvtArgs.h"
#include "core/Manager.h"

namespace shell {

// Implemented by features that can finish an interrupted play without telling the player.
class IHiddenRecover {
 public:
  virtual ~IHiddenRecover() = default;
  virtual bool Condition(const ReqEvtArgs& answer) const = 0;  // whether it was this feature's request
  virtual void Recover(const ReqEvtArgs& answer) = 0;
};

class HiddenRecoveryManager : public Manager {
 public:
  void AddHiddenRecover(IHiddenRecover* handler) { hiddenRecovers.push_back(handler); }
  bool CheckHiddenRecover(const ReqEvtArgs& answer);  // returns true if a feature finishes the play

 private:
  std::vector<Ref<IHiddenRecover>> hiddenRecovers;
};

}  // namespace shell
