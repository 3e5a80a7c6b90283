/*
 * Reads a player's sex from text, writes the parts of a face as JSON, and compares faces and
 * profiles by chosen fields only.
 */
#include "models/profile/AvatarSettingsData.h"

#include <tuple>

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace models {

Sex ReadSex(const std::string& text) {
  auto sex = ParseEnum<Sex>(Lower(text));
  // Empty text gives male without a warning.
  if (!sex && !text.empty()) MQLogger::LogWarning("Can't parce Sex to enum " + text);
  return sex.value_or(Sex::male);
}

Json AvatarData::ToJson() const {
  Json parts = Json::Object();
  auto add = [&](const char* key, std::optional<int> part) {
    // A part that isn't set gets no key at all, rather than a null or 0.
    if (part) parts.Set(key, *part);
  };
  add("body", body);
  add("head", head);
  add("eyes", eyes);
  add("mouth", mouth);
  add("hair", hair);
  add("special", special);
  return parts;
}

bool AvatarData::operator==(const AvatarData& other) const {
  return std::tie(body, head, eyes, mouth, hair) ==
         std::tie(other.body, other.head, other.eyes, other.mouth, other.hair);
}

bool AvatarSettingsData::operator==(const AvatarSettingsData& other) const {
  // Avatars are compared by AvatarData's own operator, so profiles that differ only in `special`
  // are equal too.
  return std::tie(FirstName, SecondName, Sex, Avatar) ==
         std::tie(other.FirstName, other.SecondName, other.Sex, other.Avatar);
}

}  // namespace models
