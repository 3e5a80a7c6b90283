#pragma once
#include <memory>
#include <string>

#include "core/names/Country.h"
#include "core/names/ServerType.h"
#include "engine/data/Field.h"

namespace core {

// What was settled when this client was built: whose servers it talks to, and so for which market it is.
class InfoMQContainer {
 public:
  static InfoMQContainer& Instance();                       // assets/config/InfoMQ.json
  static void Use(std::shared_ptr<InfoMQContainer> other);  // in place of the file; nothing: the file again

  ServerType typeServer = field("typeServer", ServerType::Marquell_Dev);
  bool isLite = field("isLite");
  std::string buildNumber = field("buildNumber", "Not set yet");
  std::string appVersion = field("appVersion");  // of this release; a developer's build has the market's
  std::string customPort = field("customPort");  // the host of the environment `Custom`, without a scheme
  bool splitByArchitecture = field("splitByArchitecture");
  std::string updatePage = field("updatePage");  // where computers get a new version; else what the casino names

  std::string BuildNumber() const { return "Version: " + buildNumber; }
  bool IsProdServer() const;
  Country GetCurrentCountry() const;
  ServerType ReachableServer() const;  // a custom build without a host talks to the test environment

  static bool LowLevelFPS();  // a developer's switch: this phone counts as four times slower
  static void SetLowLevelFPS(bool on);
};

}  // namespace core
