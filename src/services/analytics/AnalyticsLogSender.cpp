/*
 * Turns logged errors into analytics events. A log listener filters lines by type and defers the
 * rest to the world; Report then runs them past the exception list and sends what remains, with
 * secrets masked in the header.
 */
#include "services/analytics/AnalyticsLogSender.h"

#include "core/Analytic.h"
#include "core/MaskSecrets.h"
#include "engine/device/DeviceFacts.h"
#include "engine/scene/World.h"

namespace services {
namespace {

const Component::Known<AnalyticsLogSender> known;

}  // namespace

void AnalyticsLogSender::OnCreate() {
  // Errors come from any thread. Those that this very report causes come from inside it and are never heard.
  listener = ListenToLog([self = Ref(this)](const LogLine& line) {
    if (line.type == LogType::Warning || line.type == LogType::Log) return;
    // The component may be gone by the time this runs, hence the check of self.
    World::Current().Later([=] {
      if (self) self->Report(line.text, line.place);
    });
  });
}

void AnalyticsLogSender::OnDestroy() { StopListeningToLog(listener); }

bool AnalyticsLogSender::IsSuppressed(const std::string& header) {
  for (const AnalyticLogException& exception : exceptionList) {
    if (header.find(exception.Message) == header.npos) continue;
    // insert tells whether the message is new, so a SendOnce entry lets its first error through
    // and holds back the repeats. The loop goes on after that, since a later entry may still
    // suppress the same error.
    if (!exception.SendOnce || !sentList.insert(exception.Message).second) return true;
  }
  return false;
}

void AnalyticsLogSender::Report(const std::string& header, const std::string& place) {
  if (IsSuppressed(header)) return;
  Analytic::Send(
      {"mq_user_error_log",
       {{{"header", MaskSecrets(header)}, {"stacktrace", place}, {"platform", DeviceFacts::Instance().platform}}}});
}

}  // namespace services
