#pragma once
#include "models/IParseble.h"
#include "models/profile/ProfileProxy.h"
#include "shell/loading/ILoadCommand.h"

namespace shell {

// The promotion, the tiles, then the games with the balance. The models take the answers.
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

// Any request; what waits for its answer hears it first.
class ModelCommandBase : public ILoadCommand {
 public:
  explicit ModelCommandBase(Request request) : request(std::move(request)) {}
  void Run() override;

 private:
  Request request;
};

// A model that looks again at what it rests on.
class ParsebleLoadCommand : public ILoadCommand {
 public:
  // `isForceUpdate`: don't wait until it announces something.
  ParsebleLoadCommand(IParseble& source, bool isForceUpdate) : source(source), isForceUpdate(isForceUpdate) {}
  void Run() override;

 private:
  void OnUpdated() { End(); }
  IParseble& source;
  bool isForceUpdate;
};

}  // namespace shell
