#pragma once
#include <optional>
#include <string>

#include "models/IParsable.h"
#include "models/profile/ProfileData.h"

namespace models {

// The profile of a signed-in player; a blank one for everybody else.
class ProfileModel : public Owner, public IParsable {
 public:
  models::ProfileData ProfileData;
  bool IsLoaded = false;  // not the blank one

  std::optional<std::string> GetCustomClientConfiguration(const std::string& key) const {
    return ProfileData.GetCustomClientConfiguration(key);
  }
  // Here alone: storing it at the casino is the caller's request.
  void PutCustomClientConfiguration(const std::string& key, std::string value) {
    ProfileData.CustomConfigurations[key] = std::move(value);
  }

  void Parse(const ReqEvtArgs& args, const RequestInfo& requestInfo) override;
  void ResetModel() override;
  void ResetAllListeners() override { ModelUpdated.Clear(); }
};

}  // namespace models
