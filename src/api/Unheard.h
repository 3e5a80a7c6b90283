#pragma once
#include <optional>

#include "core/prefs/CustomPrefsManager.h"
#include "engine/data/Field.h"

namespace api {

// What a player has ordered and not heard the end of. An order ends unheard when his session does, or the client: then he
// is told what became of it when he is back. Keep it before the order is sent, and end it when that is answered. It is
// kept on the phone, as a record that reads as T.
template <class T> class Unheard {
 public:
  explicit Unheard(const char* pref) : pref(pref) {}
  void Keep(const Json& order) { Set(order.Write()); }
  void End() { Set(""); }
  std::optional<T> Take() {  // that of the player who is here now
    auto his = Json::Parse(CustomPrefsManager::Instance().GetPref(pref, "", PrefsDataType::Custom));
    if (!his) return {};
    End();
    return ReadValue<T>(*his);
  }

 private:
  void Set(const std::string& order) {
    CustomPrefsManager::Instance().SetPrefValue(pref, order, PrefsDataType::Custom);
  }

  const char* pref;
};

}  // namespace api
