#pragma once
#include <memory>
#include <vector>

#include "core/LoadingAwaiter.h"
#include "engine/scene/Component.h"
#include "shell/loading/ILoadCommand.h"

namespace shell {

// Loads one thing after the other; the loading screen waits for it.
class LoaderCommandManager : public Component, public ILoadable {
 public:
  void InitWithAuth();     // the lobby, then the profile
  void InitWithoutAuth();  // the lobby
  void AddCommand(std::unique_ptr<ILoadCommand> command) { commands.push_back(std::move(command)); }
  void Run();

  bool IsComplete() const override { return isComplete; }
  Event<> Complete;

 private:
  Routine RunAll();

  std::vector<std::unique_ptr<ILoadCommand>> commands;
  bool isRunning = false, isComplete = false;
};

}  // namespace shell
