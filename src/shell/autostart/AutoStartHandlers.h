#pragma once
#include <string>

#include "engine/base/Param.h"
#include "engine/scene/Component.h"

namespace shell {

// Something that can ask the client to open a page: a word of the page table, a game's server id or GAME_REPLAY.
class AbstractAutoStartHandler : public Component {
 public:
  bool IsDone() const { return isDone; }  // it has looked
  std::string PageName, Param;
  void SetDefault() { PageName = Param = ""; }
  virtual void Forget() { SetDefault(); }  // the page was opened: no restart brings the player there again

  Event<std::string, std::string> OpenPageDataUpdated;  // page and parameter

 protected:
  void Announce();
  bool isDone = false;
};

// A notification that the player tapped.
class PushAutoStartHandler : public AbstractAutoStartHandler {
 public:
  void OnCreate() override;
  void Forget() override;

 private:
  void OnPush();
};

// A link that opened the app, or brought it back.
class URLDeviceHandler : public AbstractAutoStartHandler {
 public:
  void OnCreate() override;
  void Forget() override;

 private:
  void OnFocusChanged(bool focus);
  Routine ReadSoon();
  bool ReadLink();  // false: there is none
  Routine reading;
};

// The address that the client was opened with, or that was opened while it ran.
class URLAutoStartHandler : public AbstractAutoStartHandler {
 public:
  void OnCreate() override;
  void Forget() override;
  void Read(const std::string& address);

 private:
  void OnOpenedAgain();
};

}  // namespace shell
