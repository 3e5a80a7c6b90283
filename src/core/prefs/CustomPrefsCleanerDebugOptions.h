#pragma once
#include <string>

#include "core/prefs/CustomPrefsManager.h"

namespace core {

// What the debug panel offers for the players' files.
struct CustomPrefsCleanerDebugOptions {
  std::string UserId;
  void DeleteUserDataByID();
  void DeleteDemoPrefs() { CustomPrefsManager::Instance().ClearDemoPrefs(); }
  void DeleteCommonPrefs() { CustomPrefsManager::Instance().ClearCommonPrefs(); }
  void DeleteAllUserData();  // of everybody who signed in here
};

}  // namespace core
