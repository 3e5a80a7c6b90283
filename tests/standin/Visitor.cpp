/*
 * Sends each request over HTTP, waits for its answer, and keeps the tokens that come back for the
 * requests after it.
 */
#include "standin/Visitor.h"

#include <thread>

Visitor::Answer Visitor::Send(const char* method, const std::string& path, const std::string* body) {
  engine::HttpRequest request{.method = method, .url = base + path, .timeout = timeout};
  request.headers = {{"Authorization", "Bearer " + accessToken}, {"Content-Type", "application/json"}};
  if (body) request.body = *body;
  std::optional<engine::HttpAnswer> answer;
  http.Send(std::move(request), [&](engine::HttpAnswer arrived) { answer = std::move(arrived); });
  // Send returns before the answer is there, so polling goes on until the callback has filled it.
  while (!answer) {
    http.Poll();
    std::this_thread::yield();
  }
  return {answer->status, answer->body, Json::Parse(answer->body).value_or(Json())};
}

void Visitor::Enter() {
  accessToken.clear();
  Answer answer = Post("/api/v2/auth", R"({"fingerPrint":"f"})");
  accessToken = answer["accessToken"].Text();
  refreshToken = answer["refreshToken"].Text();
}

void Visitor::Pay(long long deposit, bool isGood) {
  Post("/api/v2/payments/purchase/pay?transactionId=" + std::to_string(deposit) + (isGood ? "" : "&paid=no"));
}

Visitor::Answer Visitor::Refresh() {
  // The refresh token goes into the Authorization header in place of the access token, which
  // travels in the body.
  std::string old = std::exchange(accessToken, refreshToken);
  Answer answer = Post("/api/v2/auth/refresh", Json::Object({{"accessToken", old}}).Write());
  // An answer without tokens leaves both as they were.
  accessToken = answer["accessToken"].Text(old);
  refreshToken = answer["refreshToken"].Text(refreshToken);
  return answer;
}
