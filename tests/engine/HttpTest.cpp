#include <atomic>

#include "engine/net/Http.h"

#include <gtest/gtest.h>
#include <openssl/ssl.h>

#include "engine/device/SleepWatch.h"
#include "standin/HttpServer.h"
#include "support/TinyServer.h"

using namespace engine;

namespace {

const auto Ok = TinyServer::Ok;

HttpAnswer Ask(Http& http, HttpRequest request, Http::Progress progress = {}) {
  std::optional<HttpAnswer> answer;
  http.Send(std::move(request), [&](HttpAnswer got) { answer = std::move(got); }, std::move(progress));
  http.Poll();
  EXPECT_FALSE(answer) << "answered in the frame that asked";
  auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(60);
  while (!answer && std::chrono::steady_clock::now() < deadline) http.Poll();
  EXPECT_TRUE(answer);
  return answer.value_or(HttpAnswer{-1});
}
HttpAnswer Ask(HttpRequest request, Http::Progress progress = {}) {
  Http http;
  return Ask(http, std::move(request), std::move(progress));
}

}  // namespace

TEST(Http, SendsEachMethodWithItsHeadersAndBody) {
  TinyServer server([](const std::string& request) { return Ok(request); });
  for (const char* method : {"POST", "PUT", "PATCH", "DELETE"}) {
    HttpAnswer answer = Ask({.method = method,
                             .url = server.url + "/a?b=1",
                             .headers = {{"Authorization", "Bearer "}, {"X-Odd", "1\r\nX-Injected: 2"}},
                             .body = "{\"a\":1}"});
    EXPECT_EQ(answer.status, 200);
    EXPECT_EQ(answer.Header("x-kind"), "test");
    EXPECT_TRUE(answer.body.starts_with(std::string(method) + " /a?b=1 HTTP/1.1\r\n")) << answer.body;
    EXPECT_TRUE(answer.body.ends_with("\r\n\r\n{\"a\":1}")) << answer.body;
    // Strict servers want no blank there.
    EXPECT_NE(answer.body.find("\r\nAuthorization: Bearer\r\n"), std::string::npos);
    EXPECT_NE(answer.body.find("\r\nUser-Agent: okhttp\r\n"), std::string::npos);
    EXPECT_EQ(answer.body.find("\r\nX-Injected"), std::string::npos);
  }
  EXPECT_TRUE(Ask({.url = server.url}).body.starts_with("GET / HTTP/1.1\r\n"));

  double sent = 0;
  HttpAnswer form = Ask({.method = "POST",
                         .url = server.url,
                         .parts = {{"id", "7"}, {"file", std::string(300'000, 'x'), "a.png", "image/png"}}},
                        [&](HttpProgress progress) { sent = progress.sent; });
  EXPECT_NE(form.body.find("name=\"file\"; filename=\"a.png\"\r\nContent-Type: image/png"), std::string::npos);
  EXPECT_GT(sent, 300'000);
}

TEST(Http, WhatIsNoWholeAnswerHasStatusZero) {
  TinyServer server([](const std::string& request) -> std::string {
    if (request.starts_with("GET /cut")) return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf";
    if (request.starts_with("GET /silent")) return {};
    if (request.starts_with("GET /long")) return Ok(std::string(20'000'000, 'x'));
    if (request.starts_with("GET /out"))
      return "HTTP/1.1 302 Found\r\nLocation: http://192.0.2.1/\r\nContent-Length: 0\r\n\r\n";
    if (request.starts_with("GET /round")) return "HTTP/1.1 302 Found\r\nLocation: /round\r\nContent-Length: 0\r\n\r\n";
    return Ok("fine");
  });
  const HttpRequest requests[] = {
      {.url = server.url + "/cut"},
      {.url = server.url + "/silent", .timeout = 0.2},
      {.url = server.url + "/silent", .timeout = 0, .stall = 0.2},
      {.url = server.url + "/long", .maxBytes = 1'000'000},
      {.url = server.url + "/out"},
      {.url = server.url + "/round"},
      {.url = "http://127.0.0.1:1/"},
      {.url = "http://192.0.2.1/"},
      {.url = "http://127.example.org/"},
      {.url = "file:///etc/hostname"},
      {.url = "no address"},
  };
  for (const HttpRequest& request : requests) {
    HttpAnswer answer = Ask(request);
    EXPECT_EQ(answer.status, 0) << request.url;
    EXPECT_EQ(answer.body, "") << request.url;
    EXPECT_NE(answer.error, "") << request.url;
  }
  EXPECT_EQ(Ask({.url = server.url + "/long"}).body.size(), 20'000'000u);
}

// Of a page of pictures only some are on their way at once: the others don't stand still, they wait for their turn.
TEST(Http, WhoWaitsForItsTurnIsNotGivenUp) {
  TinyServer server([](const std::string&) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return Ok("a picture");
  });
  Http http;
  int came = 0, failed = 0;
  for (int i = 0; i < 90; ++i)
    http.Send({.url = server.url, .timeout = 0, .stall = 0.6},
              [&](const HttpAnswer& answer) { ++(answer.IsSuccess() ? came : failed); });
  for (int i = 0; came + failed < 90 && i < 5000; ++i) {
    http.Poll();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_EQ(came, 90);
}

// The app was in the background for longer than the order may take, and had not even sent it.
TEST(Http, TimeInTheBackgroundDoesNotCount) {
  int orders = 0;
  TinyServer server([&](const std::string&) {
    ++orders;
    return Ok("done");
  });
  Http http;
  std::optional<HttpAnswer> answer;
  http.Send({.method = "POST", .url = server.url, .timeout = 1.2}, [&](HttpAnswer got) { answer = std::move(got); });
  std::this_thread::sleep_for(std::chrono::seconds(2));
  for (int i = 0; !answer && i < 500; ++i) {
    http.Poll();
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  EXPECT_EQ(answer.value_or(HttpAnswer{}).status, 200);
  EXPECT_EQ(orders, 1);
}

// A kept line may die without a word. Whoever only asks doesn't notice; what may have moved money goes out once.
TEST(Http, OnADeadLineQuestionsAreRepeatedAndOrdersNever) {
  std::map<std::string, int> came;
  standin::HttpServer server(0, [&](const standin::Call& call) {
    standin::Reply reply;
    if (call.path != "/first" && came[call.path]++ == 0) reply.sent = standin::Reply::Sent::Dropped;
    return reply;
  });
  const std::string url = "http://127.0.0.1:" + std::to_string(server.Port());
  Http http;
  const std::tuple<HttpRequest, int, int> cases[] = {
      {{.url = url + "/question"}, 200, 2},
      {{.method = "POST", .url = url + "/order"}, 0, 1},
      {{.url = url + "/counts", .once = true}, 0, 1},
  };
  for (const auto& [request, status, times] : cases) {
    EXPECT_EQ(Ask(http, {.url = url + "/first"}).status, 200);  // the line is open
    EXPECT_EQ(Ask(http, request).status, status) << request.url;
    EXPECT_EQ(came[request.url.substr(url.size())], times) << request.url;
  }
}

// Servers have closed all lines meanwhile, and it never heard of that. What was under way may still come.
TEST(Http, AfterThisComputerSleptLinesAreNew) {
  std::atomic<int> lines = 0;
  std::atomic<bool> isSlow = false;
  std::string heard;
  TinyServer server(nullptr, [&](int one) {
    ++lines;
    for (std::string request; !(request = TinyServer::Read(one)).empty();) {
      heard += request.substr(0, request.find(" HTTP")) + ", ";
      isSlow = request.starts_with("GET /slow");
      if (isSlow) std::this_thread::sleep_for(std::chrono::milliseconds(300));
      const std::string answer = Ok("");
      send(one, answer.data(), answer.size(), MSG_NOSIGNAL);
    }
  });
  Http http;
  std::string told;
  auto send = [&](const char* method, const char* path) {
    http.Send({.method = method, .url = server.url + path},
              [&told, path](const HttpAnswer& answer) { told += path + (" " + std::to_string(answer.status)) + ", "; });
  };
  auto pollUntil = [&](const std::function<bool()>& happened) {
    for (int i = 0; i < 5000 && !happened(); ++i) {
      http.Poll();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  };
  EXPECT_EQ(Ask(http, {.url = server.url + "/1"}).status, 200);
  send("GET", "/slow");
  pollUntil([&] { return isSlow.load(); });
  EXPECT_EQ(lines, 1);
  send("POST", "/order");  // still here as the lid closes
  send("GET", "/question");
  pretendedSleep += 3600;
  pollUntil([&] { return !http.InFlight(); });
  EXPECT_EQ(told, "/order 0, /slow 200, /question 200, ");
  EXPECT_EQ(heard, "GET /1, GET /slow, GET /question, ");
  EXPECT_EQ(lines, 2);
}

// He opens the lid and plays at once, while his network needs a moment. What hasn't gone out waits for it, unless he
// gives it up or closes the lid again; and it goes out once.
TEST(Http, AfterThisComputerSleptItWaitsForItsNetwork) {
  const int port = standin::HttpServer(0, {}).Port();  // nobody is there now
  const std::string url = "http://127.0.0.1:" + std::to_string(port);
  Http http;
  std::string told, heard;
  auto send = [&](const char* path) {
    return http.Send({.method = "POST", .url = url + path}, [&told, path](const HttpAnswer& answer) {
      told += path + (" " + std::to_string(answer.status)) + ", ";
    });
  };
  auto poll = [&](std::chrono::milliseconds time) {
    for (auto end = std::chrono::steady_clock::now() + time; std::chrono::steady_clock::now() < end;) http.Poll();
  };
  pretendedSleep += 3600;
  send("/before");
  poll(std::chrono::milliseconds(700));
  EXPECT_EQ(told, "");
  pretendedSleep += 3600;
  const Http::Call cancelled = send("/cancelled");
  send("/bet");
  poll(std::chrono::milliseconds(100));
  http.Cancel(cancelled);
  standin::HttpServer server(port, [&](const standin::Call& call) {
    heard += call.path;
    return standin::Reply{.sent = standin::Reply::Sent::Dropped};
  });
  poll(std::chrono::milliseconds(1500));
  EXPECT_EQ(told, "/before 0, /bet 0, ");
  EXPECT_EQ(heard, "/bet");
}

// A server whose certificate is its own word only.
TEST(Http, RefusesACertificateThatNobodySigned) {
  EVP_PKEY* key = EVP_EC_gen("P-256");
  X509* certificate = X509_new();
  X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
  X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
  X509_set_pubkey(certificate, key);
  X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_ASC,
                             reinterpret_cast<const unsigned char*>("127.0.0.1"), -1, -1, 0);
  X509_set_issuer_name(certificate, X509_get_subject_name(certificate));
  X509_sign(certificate, key, EVP_sha256());
  SSL_CTX* context = SSL_CTX_new(TLS_server_method());
  SSL_CTX_use_certificate(context, certificate);
  SSL_CTX_use_PrivateKey(context, key);

  std::atomic<int> met = 0;
  {
    TinyServer server(nullptr, [&](int one) {
      SSL* session = SSL_new(context);
      SSL_set_fd(session, one);
      ++met;
      std::string text = Ok("secret");
      if (SSL_accept(session) == 1) SSL_write(session, text.data(), static_cast<int>(text.size()));
      SSL_free(session);
    });
    HttpAnswer answer = Ask({.url = "https" + server.url.substr(4)});
    EXPECT_EQ(answer.status, 0);
    EXPECT_NE(answer.error.find("ertificate"), std::string::npos) << answer.error;
    EXPECT_EQ(met, 1);
  }
  SSL_CTX_free(context);
  X509_free(certificate);
  EVP_PKEY_free(key);
}

TEST(Http, RedirectsDropWhatBelongsToTheFirstHost) {
  TinyServer second([](const std::string& request) { return Ok(request); });
  std::string status = "302";
  TinyServer first([&](const std::string&) {
    return "HTTP/1.1 " + status + " Moved\r\nLocation: " + second.url + "/there\r\nContent-Length: 0\r\n\r\n";
  });
  std::vector<HttpHeader> headers = {{"Authorization", "Bearer x"}, {"X-Own", "1"}};
  std::string got = Ask({.url = first.url, .headers = headers}).body;
  EXPECT_TRUE(got.starts_with("GET /there HTTP/1.1\r\n")) << got;
  EXPECT_EQ(got.find("Authorization"), std::string::npos);
  EXPECT_NE(got.find("X-Own: 1"), std::string::npos);

  // What doesn't only ask is never turned into a question that somebody else answers with "done".
  HttpAnswer refused = Ask({.method = "POST", .url = first.url, .body = "b"});
  EXPECT_EQ(refused.status, 302);
  EXPECT_EQ(refused.body, "");
  EXPECT_EQ(Ask({.url = first.url, .once = true}).status, 302);
  EXPECT_EQ(Ask({.method = "HEAD", .url = first.url}).status, 200);
  // Nor does what it holds, such as a password, ever reach another server.
  std::atomic<int> reached = 0;
  TinyServer stranger([&](const std::string& request) {
    ++reached;
    return Ok(request);
  });
  TinyServer own([&](const std::string& request) {
    if (request.starts_with("POST /there ")) return Ok(request);
    const std::string to = request.starts_with("POST /away ") ? stranger.url : "";
    return "HTTP/1.1 307 Moved\r\nLocation: " + to + "/there\r\nContent-Length: 0\r\n\r\n";
  });
  EXPECT_EQ(Ask({.method = "POST", .url = own.url + "/away", .body = "password"}).status, 307);
  EXPECT_EQ(reached, 0);
  EXPECT_TRUE(Ask({.method = "POST", .url = own.url, .body = "b"}).body.starts_with("POST /there HTTP/1.1\r\n"));
}

TEST(Http, CallbacksMaySendCancelAndThrow) {
  TinyServer server([](const std::string&) { return Ok("x"); });
  Http http;
  std::string order;
  Http::Call second = 0;
  http.Send({.url = server.url}, [&](HttpAnswer) {
    order += "1";
    http.Cancel(second);
    http.Send({.url = server.url}, [&](HttpAnswer) { order += "3"; });
    throw std::runtime_error("a handler's own fault");
  });
  second = http.Send({.url = server.url + "/2", .timeout = 0}, [&](HttpAnswer) { order += "2"; });
  auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(60);
  while (http.InFlight() && std::chrono::steady_clock::now() < deadline) http.Poll();
  EXPECT_TRUE(order == "13" || order == "213") << order;
}
