#include "shell/loading/LoaderCommandManager.h"

#include "core/ControllersManager.h"
#include "shell/loading/LoadCommands.h"

namespace shell {

const Component::Known<LoaderCommandManager> known;

void LoaderCommandManager::InitWithoutAuth() {
  if (auto* awaiter = GetController<LoadingAwaiter>()) awaiter->AddLoadable(this);
  AddCommand(std::make_unique<LobbyInfoCommand>());
}

void LoaderCommandManager::InitWithAuth() {
  InitWithoutAuth();
  AddCommand(std::make_unique<ProfileCommand>());
}

void LoaderCommandManager::Run() {
  if (!std::exchange(isRunning, true)) RunAll();
}

Routine LoaderCommandManager::RunAll() {
  for (size_t i = 0; i < commands.size(); ++i) {
    ILoadCommand* command = commands[i].get();
    command->Run();
    while (!command->IsComplete()) co_await NextFrame();
  }
  co_await NextFrame();
  Complete.Raise();
  isComplete = true;
  isRunning = false;
}

}  // namespace shell
