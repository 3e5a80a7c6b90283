#include "shell/push/PushData.h"

#include "core/pages/ServerActionPageMapping.h"
#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "engine/base/Digits.h"

namespace shell {
namespace {

template <class E> E Named(const std::string& name) { return ParseEnum<E>(Upper(name)).value_or(E::Unknown); }

}  // namespace

PushData PushData::Read(const std::map<std::string, std::string>& data) {
  auto value = [&](const char* key) {
    auto found = data.find(key);
    return found == data.end() ? std::string() : found->second;
  };
  PushData push{value("title"), value("message"), value("imageUrl")};
  push.Skin = Named<PushSkin>(value("type"));
  push.Ttl = ParseWhole(OnlyDigits(value("ttl"))).value_or(0);
  if (std::string end = value("expirationDate"); !end.empty())
    push.ExpirationDate = GetTimeSince1970Utc(std::string_view(end));
  push.SendDate = value("send_date");
  push.ClickAction = Named<PushClickAction>(value("action"));
  push.Target = value("target");
  if (push.ClickAction == PushClickAction::PAGE)
    push.TargetPageId = ServerActionPageMapping::GetPageData(push.Target).pageId;
  return push;
}

bool PushData::IsOver() const { return Ttl > 0 && ExpirationDate && *ExpirationDate < ServerNow(); }

}  // namespace shell
