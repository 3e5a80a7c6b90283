#pragma once
#include "engine/data/Field.h"

namespace models {

NAMED_ENUM(Sex, None = 0, male = 1, female = 2)
Sex ReadSex(const std::string& text);  // "FEMALE"; a man for whatever names no sex

// The parts of a face, by the numbers of their pictures; or a special one as a whole.
struct AvatarData {
  std::optional<int> body = maybe("body"), head = maybe("head"), eyes = maybe("eyes"), mouth = maybe("mouth"),
                     hair = maybe("hair"), special = maybe("special");

  Json ToJson() const;                             // those that are set
  bool operator==(const AvatarData& other) const;  // whatever their special pictures are
};

// How a player shows himself to others: two words and a face.
struct AvatarSettingsData {
  std::string FirstName = field("first_name"), SecondName = field("second_name");
  models::Sex Sex = ReadSex(field("sex"));
  std::optional<AvatarData> Avatar = maybe("avatar");
  long long UserId = field("user_id");

  bool operator==(const AvatarSettingsData& other) const;  // whoever he is
};

// The player's own, with changes that he has not saved yet.
struct ProfileSettingsData {
  AvatarSettingsData avatarData = field("data");
  int attempts = field("attempts");      // changes that are left to him
  bool needSetup = field("need_setup");  // he never chose one
};

}  // namespace models
