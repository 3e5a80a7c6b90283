#include "standin/HttpServer.h"

#include <boost/asio.hpp>
#include <boost/beast.hpp>

#include "engine/base/Log.h"

namespace standin {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;

constexpr size_t largestRequest = 64 << 20;  // a log upload with pictures

std::string Text(beast::string_view text) { return {text.data(), text.size()}; }

Call ReadCall(const http::request<http::string_body>& request) {
  Call call;
  call.method = Text(request.method_string());
  std::string target = Text(request.target());
  size_t question = target.find('?');
  call.path = target.substr(0, question);
  if (question != std::string::npos) call.query = target.substr(question + 1);
  call.body = request.body();
  for (const auto& header : request) call.headers.emplace_back(Text(header.name_string()), Text(header.value()));
  return call;
}

}  // namespace

std::string Call::Header(std::string_view name) const {
  for (const auto& [key, value] : headers)
    if (beast::iequals(key, {name.data(), name.size()})) return value;
  return {};
}

std::string Call::Token() const {
  std::string header = Header("Authorization");
  return header.starts_with("Bearer ") ? header.substr(7) : std::string();
}

struct HttpServer::Desk {
  asio::io_context io;
  tcp::acceptor acceptor;
  Handler handler;
  std::thread thread;

  Desk(int port, Handler answer)
      : acceptor(io, {asio::ip::address_v4::loopback(), static_cast<unsigned short>(port)}),
        handler(std::move(answer)) {}

  void Accept();
};

// One connection: reads a call, answers it, reads the next.
struct HttpServer::Line : std::enable_shared_from_this<Line> {
  Desk& desk;
  tcp::socket socket;
  asio::steady_timer timer;
  beast::flat_buffer buffer;
  std::optional<http::request_parser<http::string_body>> parser;
  http::response<http::string_body> response;
  std::string part;

  Line(Desk& owner, tcp::socket accepted) : desk(owner), socket(std::move(accepted)), timer(owner.io) {}

  void Read() {
    parser.emplace();
    parser->body_limit(largestRequest);
    http::async_read(socket, buffer, *parser, [self = shared_from_this()](beast::error_code fault, size_t) {
      if (!fault) self->Answer();
    });
  }

  void Answer() {
    Reply reply{500, R"({"errors":[{"message":"LOCAL_CASINO_FAULT"}]})"};
    engine::Guarded("local casino", [&] { reply = desk.handler(ReadCall(parser->get())); });
    if (reply.delay.count() == 0) return Send(std::move(reply));
    timer.expires_after(reply.delay);
    timer.async_wait([self = shared_from_this(), reply = std::move(reply)](beast::error_code fault) mutable {
      if (!fault) self->Send(std::move(reply));
    });
  }

  void Send(Reply reply) {
    if (reply.sent == Reply::Sent::Dropped) return;
    if (reply.sent == Reply::Sent::Silence) return WaitForTheEnd();
    response = {};
    response.result(static_cast<unsigned>(reply.status));
    response.set(http::field::content_type, "application/json");
    response.keep_alive(parser->get().keep_alive());
    response.body() = std::move(reply.body);
    if (reply.status != 204 && reply.status != 304) response.prepare_payload();
    if (reply.sent == Reply::Sent::Cut) return SendHalf();
    http::async_write(socket, response, [self = shared_from_this()](beast::error_code fault, size_t) {
      if (!fault && self->response.keep_alive()) self->Read();
    });
  }

  void SendHalf() {
    std::ostringstream whole;
    whole << response;
    part = whole.str();
    part.resize(part.size() - (response.body().size() + 1) / 2);
    asio::async_write(socket, asio::buffer(part), [self = shared_from_this()](beast::error_code, size_t) {});
  }

  void WaitForTheEnd() {
    part.resize(1);
    socket.async_read_some(asio::buffer(part), [self = shared_from_this()](beast::error_code fault, size_t) {
      if (!fault) self->WaitForTheEnd();
    });
  }
};

void HttpServer::Desk::Accept() {
  acceptor.async_accept([this](beast::error_code fault, tcp::socket socket) {
    if (!fault) {
      socket.set_option(tcp::no_delay(true), fault);
      std::make_shared<Line>(*this, std::move(socket))->Read();
    }
    if (acceptor.is_open()) Accept();
  });
}

HttpServer::HttpServer(int port, Handler handler) : desk(std::make_unique<Desk>(port, std::move(handler))) {
  desk->Accept();
  desk->thread = std::thread([io = &desk->io] { io->run(); });
}

HttpServer::~HttpServer() {
  desk->io.stop();
  desk->thread.join();
}

int HttpServer::Port() const { return desk->acceptor.local_endpoint().port(); }

}  // namespace standin
