#pragma once
#include "engine/scene/Component.h"

namespace shell {

// Something that can ask the client to open a page: a word of the page table, a game's server id or GAME_REPLAY.
class AbstractAutoStartHandler : public Component {
 public:
  bool IsDone() const { return isDone; }  // it has looked
  std::string PageName, Param;
  void SetDefault() { PageName = Param = ""; }

  Event<std::string, std::string> OpenPageDataUpdated;  // page and parameter

 protected:
  void Announce() { OpenPageDataUpdated.Raise(PageName, Param); }
  bool isDone = false;
};

// A notification that the player tapped.
class PushAutoStartHandler : public AbstractAutoStartHandler {
 public:
  void OnCreate() override;

 private:
  void OnPush();
};

// A link that opened the app, or brought it back.
class URLDeviceHandler : public AbstractAutoStartHandler {
 public:
  void OnCreate() override;

 private:
  void OnFocusChanged(bool focus);
  Routine ReadSoon();
  bool ReadLink();  // false: there is none
  Routine reading;
};

// The address that the client was opened with, where it has one: MARQUELL_LINK on this machine.
class URLAutoStartHandler : public AbstractAutoStartHandler {
 public:
  void OnCreate() override;
  void Read(const std::string& address);
};

}  // namespace shell
