#pragma once
#include "models/IParsable.h"
#include "models/profile/ProfileProxy.h"
#include "shell/loading/ILoadCommand.h"

namespace shell {

// Loads the promotion, the tiles, and then the games with the balance. The answers go to the models.
class LobbyInfoCommand : public ILoadCommand {
 public:
  void Run() override { Ask(0); }

 private:
  void Ask(size_t step);
};

class ProfileCommand : public ILoadCommand {
 public:
  void Run() override;

 private:
  ProfileProxy proxy;
};

// Sends any request.
class ModelCommandBase : public ILoadCommand {
 public:
  explicit ModelCommandBase(Request request) : request(std::move(request)) {}
  void Run() override;

 private:
  Request request;
};

// Makes a model read its source again.
class ParsableLoadCommand : public ILoadCommand {
 public:
  // `isForceUpdate`: don't wait until it announces something.
  ParsableLoadCommand(IParsable& source, bool isForceUpdate) : source(source), isForceUpdate(isForceUpdate) {}
  void Run() override;

 private:
  void OnUpdated() { End(); }
  IParsable& source;
  bool isForceUpdate;
};

}  // namespace shell
