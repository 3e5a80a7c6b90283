#pragma once
#include <optional>
#include <string>

#include "engine/data/Field.h"

namespace models {

NAMED_ENUM(Sex, None = 0, male = 1, female = 2)
Sex ReadSex(const std::string& text);  // in any case, as "FEMALE"; male for any other word

// The parts of a face, by the numbers of their pictures; or a special one as a whole.
struct AvatarData {
  std::optional<int> body = maybe("body"), head = maybe("head"), eyes = maybe("eyes"), mouth = maybe("mouth"),
                     hair = maybe("hair"), special = maybe("special");

  Json ToJson() const;                             // those that are set
  bool operator==(const AvatarData& other) const;  // ignores `special`
};

// How other players see somebody: two words and a face.
struct AvatarSettingsData {
  std::string FirstName = field("first_name"), SecondName = field("second_name");
  models::Sex Sex = ReadSex(field("sex"));
  std::optional<AvatarData> Avatar = maybe("avatar");
  long long UserId = field("user_id");

  bool operator==(const AvatarSettingsData& other) const;  // ignores `UserId`
};

// The player's own, with changes that aren't saved yet.
struct ProfileSettingsData {
  AvatarSettingsData avatarData = field("data");
  int attempts = field("attempts");      // changes that are left
  bool needSetup = field("need_setup");  // nothing was chosen yet
};

}  // namespace models
