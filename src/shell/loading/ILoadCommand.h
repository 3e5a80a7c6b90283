#pragma once
#include "engine/base/Event.h"

namespace shell {

// One thing that the client loads before the lobby shows. It ends in any case, whatever the casino answers.
class ILoadCommand : public Owner {
 public:
  virtual void Run() = 0;
  bool IsComplete() const { return isComplete; }
  Event<> Complete;

 protected:
  void End() {
    if (!std::exchange(isComplete, true)) Complete.Raise();
  }

 private:
  bool isComplete = false;
};

}  // namespace shell
