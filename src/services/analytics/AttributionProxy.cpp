/*
 * Builds the attribution report for the servers from one of two sources. The mobile client's JSON
 * goes through Cleaned, which repairs the referrer, the placeholders and the system version; a web
 * page's address gives the pairs of its query as they are. Both end in Post, and input that cannot
 * be used ends the call before it.
 */
#include "services/analytics/AttributionProxy.h"

#include "api/Asking.h"
#include "api/requests/SignInRequests.h"
#include "core/IPlayer.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/device/DeviceFacts.h"
#include "services/analytics/AnalyticsClients.h"

namespace services {
namespace {

constexpr std::string_view placeholder = "${";

// The names are sought in the whole text, path and query included, and in any case.
bool NamesThisMachine(std::string_view address) {
  std::string text = Lower(address);
  auto in = [&](std::string_view name) { return text.find(name) != text.npos; };
  return in("localhost") || in("0.0.0.0") || in("127.0.0.1") || in("::1");
}

// "Android OS 13 / API-33" -> "13"; a system of another kind is described in full.
std::string OsVersion() {
  const std::string& system = DeviceFacts::Instance().system;
  // Each system writes its version with its own separator: "iPhone OS 16_4_1" is read up to the
  // end of the text as "16_4_1" and returned as "16.4.1".
  for (auto [name, separator] : {std::pair("android os ", '.'), std::pair("iphone os ", '_')}) {
    std::string text = Lower(system);
    size_t start = text.find(name);
    if (start == text.npos) continue;
    // The search begins on the last space of the name, so further spaces before the number are
    // skipped. If nothing follows, start becomes npos, the test below fails and the full
    // description is returned.
    start = text.find_first_not_of(' ', start + std::string_view(name).size() - 1);
    size_t end = std::min(text.find_first_not_of(std::string("0123456789") + separator, start), text.size());
    if (start < end) return Replace(text.substr(start, end - start), "_", ".");
  }
  return system;
}

std::string ReplaceAnyCase(std::string text, const std::string& what, const std::string& with) {
  // The text is searched in lower case, so `what` must be given in lower case too. Stepping over
  // the inserted text keeps a replacement that itself contains `what` from being replaced without
  // end.
  for (size_t at = 0; (at = Lower(text).find(what, at)) != text.npos; at += with.size())
    text.replace(at, what.size(), with);
  return text;
}

std::string WithoutPlaceholders(const std::string& text) {
  std::string filled = ReplaceAnyCase(text, "${os_version}", OsVersion());
  filled = ReplaceAnyCase(filled, "${platform}", "Android");
  filled = ReplaceAnyCase(filled, "${device_model}", DeviceFacts::Instance().model);
  filled = ReplaceAnyCase(filled, "${device_type}", "Handheld");
  // A placeholder that is not known here is only logged; it stays in the value.
  if (filled.find(placeholder) != filled.npos)
    MQLogger::LogWarning("Attribution: Found unreplaced placeholder in value: " + filled);
  return filled;
}

std::string TextOf(const Json& value) { return value.IsText() ? value.Text() : ""; }

void Post(const Json& data) { Ask(SignInRequests::AttributionData(data)); }

}  // namespace

Json AttributionProxy::Cleaned(Json data, const std::string& attributionId) {
  // Set before the loop below, so the id is checked for placeholders like the other entries.
  data.Set("attributionId", attributionId);

  if (std::string referrer = TextOf(data["http_referrer"]); NamesThisMachine(referrer)) {
    // The channel stands in for the source in the log when media_source is not text.
    const Json& source = data["media_source"].IsText() ? data["media_source"] : data["attribution_channel"];
    MQLogger::LogWarning(
        Format("Attribution: http_referrer points to localhost ('{0}'). Cleared before sending. media_source='{1}', "
               "campaign='{2}', attribution_prt='{3}'",
               referrer, TextOf(source), TextOf(data["campaign"]), TextOf(data["attribution_prt"])));
    data.Set("http_referrer", nullptr);
  }

  for (auto& [key, value] : data.Entries()) {
    std::string old = TextOf(value);
    if (old.find(placeholder) == old.npos) continue;
    std::string filled = WithoutPlaceholders(old);
    // Nothing changes when the value holds only unknown placeholders; WithoutPlaceholders has
    // already logged those.
    if (filled == old) continue;
    MQLogger::LogWarning(Format("Attribution: Replaced placeholder in '{0}': '{1}' -> '{2}'", key, old, filled));
    value = filled;
  }

  const Json* version = data.Find("attribution_os_version");
  // This follows the loop, so a placeholder still found here is one that could not be filled.
  // Missing, blank or unfilled versions are replaced by the device's own, while a value that is
  // not text is kept.
  bool unusable =
      !version ||
      (version->IsText() && (Trim(version->Text()).empty() || version->Text().find(placeholder) != std::string::npos));
  if (unusable) data.Set("attribution_os_version", OsVersion());
  return data;
}

void AttributionProxy::SendMobileAttributionData(const std::string& data) {
  auto json = Json::Parse(data);
  if (!json || !json->IsObject())
    return MQLogger::LogWarning("Attribution: Failed to deserialize mobile attribution data - result is null");
  Post(Cleaned(std::move(*json), AnalyticsClients::Shared().attribution->AttributionId()));
}

void AttributionProxy::SendWebAttributionData(const std::string& pageUrl) {
  if (pageUrl.empty()) return MQLogger::LogWarning("Attribution: Skipping attribution - URL is empty");
  if (NamesThisMachine(pageUrl))
    return MQLogger::LogWarning("Attribution: Skipping attribution data from localhost URL: " + pageUrl);
  auto parts = Split(pageUrl, "?");
  if (parts.size() < 2) return;
  Json data = Json::Object();
  // A piece without "=" is skipped: "page?a=1&b" gives only a, with the text "1".
  for (const std::string& pair : Split(parts[1], "&"))
    if (auto pieces = Split(pair, "="); pieces.size() > 1) data.Set(pieces.front(), pieces.back());
  Post(data);
}

}  // namespace services
