#include "features/promo/live/StompClient.h"

#include <ranges>

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace features::promo {
namespace {
constexpr size_t firstId = 2;
}

const std::string* StompFrame::Header(std::string_view name) const {
  for (const auto& [key, value] : Headers | std::views::reverse)
    if (key == name) return &value;
  return nullptr;
}

std::string StompFrame::Text() const {
  std::string text = Command + "\n";
  for (const auto& [name, value] : Headers) text += name + ":" + value + "\n";
  return text + "\n" + Body + '\0';
}

StompFrame StompFrame::Parse(std::string_view text) {
  StompFrame frame;
  auto takeLine = [&text] {
    size_t end = std::min(text.find('\n'), text.size());
    std::string_view line = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    if (line.ends_with('\r')) line.remove_suffix(1);
    return line;
  };
  frame.Command = Trim(takeLine());
  for (auto line = takeLine(); !line.empty() && line[0]; line = takeLine())
    if (size_t colon = line.find(':'); colon != line.npos && colon > 0)
      frame.Headers.emplace_back(line.substr(0, colon), line.substr(colon + 1));
  frame.Body = text.substr(0, text.find('\0'));
  return frame;
}

StompClient::StompClient() {
  webSocket.firstPause = 3;
  webSocket.spread = 0.2f;
  webSocket.Opened.Subscribe(this, &StompClient::OnOpened);
  webSocket.Closed.Subscribe(this, &StompClient::OnClosed);
  webSocket.Received.Subscribe(this, &StompClient::OnText);
}

void StompClient::Subscribe(const std::string& destination) {
  if (Contains(subscriptions, destination)) return;
  subscriptions.push_back(destination);
  if (isStompConnected) SendSubscription(subscriptions.size() - 1);
}

void StompClient::SendSubscription(size_t index) {
  webSocket.Send(StompFrame{
      "SUBSCRIBE", "", {{"id", "sub-" + std::to_string(index + firstId)}, {"destination", subscriptions[index]}}}
                     .Text());
  MQLogger::Log("STOMP: Subscribed to " + subscriptions[index]);
}

void StompClient::Close() {
  for (size_t i = 0; isStompConnected && i < subscriptions.size(); ++i)
    webSocket.Send(StompFrame{"UNSUBSCRIBE", "", {{"id", "sub-" + std::to_string(i + firstId)}}}.Text());
  if (isStompConnected) webSocket.Send(StompFrame{"DISCONNECT", "", {}}.Text());
  subscriptions.clear();
  isStompConnected = false;
  webSocket.Close();
}

void StompClient::OnOpened() {
  webSocket.Send(StompFrame{"CONNECT", "", {{"accept-version", "1.2"}, {"host", "/"}}}.Text());
}

void StompClient::OnClosed(int code, const std::string& reason) {
  isStompConnected = false;
  StompDisconnected.Raise(code, reason);
}

void StompClient::OnText(const std::string& text) {
  StompFrame frame = StompFrame::Parse(text);
  if (frame.Command == "CONNECTED") {
    isStompConnected = true;
    for (size_t i = 0; i < subscriptions.size(); ++i) SendSubscription(i);
    StompConnected.Raise();
  } else if (frame.Command == "MESSAGE") {
    if (const std::string* destination = frame.Header("destination"))
      StompMessageReceived.Raise(*destination, frame.Body);
  } else if (frame.Command == "ERROR") {
    const std::string* message = frame.Header("message");
    std::string error = message ? *message : frame.Body;
    MQLogger::LogError("STOMP ERROR: " + error);
    StompFailed.Raise(error);
  }
}

}  // namespace features::promo
