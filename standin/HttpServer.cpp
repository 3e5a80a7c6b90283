/*
 * Serves HTTP and web sockets on this machine's loopback address, with one thread that runs all
 * handlers. A Line reads a request, passes it to the handler and sends the reply at once, after a
 * delay or when Release names it; then it reads the next. An upgrade moves the socket into a
 * Wire::End, which queues outgoing texts. Lines and Ends have no owner: the callbacks of their
 * pending operations keep them alive, so a connection ends when no operation is started. Send,
 * Close, Release and After hand their work to the server's thread, which is why the shared state
 * has no locks.
 */
#include "standin/HttpServer.h"

#include <fmt/chrono.h>

#include <boost/asio.hpp>
#include <boost/beast.hpp>

#include <deque>
#include <optional>
#include <sstream>
#include <thread>
#include <type_traits>

#include "engine/base/Log.h"

namespace standin {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;

constexpr size_t largestRequest = 64 << 20;  // a log upload with pictures

std::string Text(beast::string_view text) { return {text.data(), text.size()}; }

// Splits the target at the first '?': "/a?b=1" gives the path "/a" and the query "b=1", both still
// percent-encoded. Repeated headers are all kept, in their order.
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

// Ignores case, as HTTP header names do. The first of several wins, and a missing one gives an
// empty text.
std::string Call::Header(std::string_view name) const {
  for (const auto& [key, value] : headers)
    if (beast::iequals(key, {name.data(), name.size()})) return value;
  return {};
}

std::string Call::Token() const {
  std::string header = Header("Authorization");
  return header.starts_with("Bearer ") ? header.substr(7) : std::string();
}

// A web socket: reads text and writes what waits, one after the other.
struct Wire::End : std::enable_shared_from_this<End> {
  beast::websocket::stream<tcp::socket> stream;
  std::shared_ptr<const Ear> ear;
  Wire wire;
  beast::flat_buffer buffer;
  // The front one is being written and has to stay in place until that is done.
  std::deque<std::string> waiting;
  std::optional<beast::websocket::close_reason> goodbye;

  End(tcp::socket socket, std::shared_ptr<const Ear> listener) : stream(std::move(socket)), ear(std::move(listener)) {}

  void Accept(const http::request<http::string_body>& request) {
    static size_t count = 0;
    // Not possible in the constructor, where no shared pointer owns the object yet. The wire's
    // pointer is weak, so a wire that somebody keeps doesn't hold the connection.
    wire.end = weak_from_this();
    wire.id = ++count;
    stream.text(true);
    stream.async_accept(request, [self = shared_from_this()](beast::error_code fault) {
      if (fault) return;
      self->Tell(self->ear->opened);
      self->Read();
    });
  }

  // Args come from the action's type alone; type_identity_t keeps the passed values out of the
  // deduction, where a text and a reference to one would conflict. An empty action is skipped.
  template <class... Args>
  void Tell(const std::function<void(const Wire&, Args...)>& action, std::type_identity_t<Args>... args) {
    if (action) engine::Guarded("local casino", [&] { action(wire, args...); });
  }

  void Read() {
    stream.async_read(buffer, [self = shared_from_this()](beast::error_code fault, size_t) {
      if (fault) return self->Tell(self->ear->closed);
      std::string text = beast::buffers_to_string(self->buffer.data());
      // Without this the next message would be appended to this one.
      self->buffer.clear();
      self->Tell(self->ear->heard, text);
      self->Read();
    });
  }

  // Runs one write at a time, as the stream demands, and calls itself until the queue is empty.
  // Only then does a goodbye take effect, so texts queued before Close still go out.
  void Write() {
    if (waiting.empty()) {
      // As when a cable is cut.
      if (goodbye && goodbye->code == beast::websocket::close_code::abnormal) beast::get_lowest_layer(stream).close();
      else if (goodbye) stream.async_close(*goodbye, [self = shared_from_this()](beast::error_code) {});
      return;
    }
    stream.async_write(asio::buffer(waiting.front()), [self = shared_from_this()](beast::error_code fault, size_t) {
      if (fault) return;
      self->waiting.pop_front();
      self->Write();
    });
  }
};

void Wire::Send(std::string text) const {
  auto line = end.lock();
  if (!line) return;
  asio::post(line->stream.get_executor(), [line, text = std::move(text)]() mutable {
    if (line->goodbye) return;
    line->waiting.push_back(std::move(text));
    // Size 1 means that nothing was being written. With more, the running Write gets to the new
    // text by itself.
    if (line->waiting.size() == 1) line->Write();
  });
}

void Wire::Close(int code, std::string reason) const {
  auto line = end.lock();
  if (!line) return;
  asio::post(line->stream.get_executor(), [line, code, reason = std::move(reason)] {
    // An earlier goodbye means that closing is already under way, so it isn't started twice. If
    // texts are waiting, the running Write closes after the last one.
    if (std::exchange(line->goodbye, {{static_cast<beast::websocket::close_code>(code), reason}})) return;
    if (line->waiting.empty()) line->Write();
  });
}

struct HttpServer::Desk {
  // Declared first and so destroyed last: the acceptor and the sockets of held lines need it until
  // they are gone.
  asio::io_context io;
  tcp::acceptor acceptor;
  Handler handler;
  // Replies that wait for Release, by name. Touched on the server's thread only.
  std::vector<std::pair<std::string, std::function<void()>>> held;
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
  // Outlives a single request, since it may already hold the beginning of the next.
  beast::flat_buffer buffer;
  std::optional<http::request_parser<http::string_body>> parser;
  http::response<http::string_body> response;
  std::string part;

  Line(Desk& owner, tcp::socket accepted) : desk(owner), socket(std::move(accepted)), timer(owner.io) {}

  void Read() {
    // A parser serves one message, so each request gets a new one.
    parser.emplace();
    parser->body_limit(largestRequest);
    http::async_read(socket, buffer, *parser, [self = shared_from_this()](beast::error_code fault, size_t) {
      if (!fault) self->Answer();
    });
  }

  void Answer() {
    // Stays the answer if the handler doesn't get as far as returning one.
    Reply reply{500, R"({"errors":[{"message":"LOCAL_CASINO_FAULT"}]})"};
    engine::Guarded("local casino", [&] { reply = desk.handler(ReadCall(parser->get())); });
    // The name is copied out because the reply is moved into the callback. A held reply is sent on
    // release, without regard to its delay.
    if (std::string held = reply.held; !held.empty()) {
      desk.held.emplace_back(held, [self = shared_from_this(), reply = std::move(reply)] { self->Send(reply); });
      return;
    }
    if (reply.delay.count() == 0) return Send(std::move(reply));
    timer.expires_after(reply.delay);
    timer.async_wait([self = shared_from_this(), reply = std::move(reply)](beast::error_code fault) mutable {
      if (!fault) self->Send(std::move(reply));
    });
  }

  void Send(Reply reply) {
    // Starting nothing more lets go of the line, which closes the socket without an answer.
    if (reply.sent == Reply::Sent::Dropped) return;
    if (reply.sent == Reply::Sent::Silence) return WaitForTheEnd();
    if (reply.socket && beast::websocket::is_upgrade(parser->get()))
      return std::make_shared<Wire::End>(std::move(socket), reply.socket)->Accept(parser->get());
    // Clears the headers of the previous reply on this connection.
    response = {};
    response.result(static_cast<unsigned>(reply.status));
    response.set(http::field::content_type, reply.type);
    if (reply.date)
      response.set(http::field::date, fmt::format("{:%a, %d %b %Y %H:%M:%S} GMT", fmt::gmtime(reply.date)));
    response.set(http::field::access_control_allow_origin, "*");  // the support chat is a page of the client's
    response.keep_alive(parser->get().keep_alive());
    response.body() = std::move(reply.body);
    // These two statuses carry no body, so they get no computed length.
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
    // Cuts off half of the body, rounded up: of 5 bytes 2 remain. The header still announces 5,
    // and the connection closes after them, so the client sees a broken transfer.
    part.resize(part.size() - (response.body().size() + 1) / 2);
    asio::async_write(socket, asio::buffer(part), [self = shared_from_this()](beast::error_code, size_t) {});
  }

  // Keeps the connection open unanswered: reads and discards a byte at a time until the client
  // hangs up.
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
  // Before the thread starts, because run() returns at once when there is nothing to wait for.
  desk->Accept();
  desk->thread = std::thread([io = &desk->io] { io->run(); });
}

// Stops without waiting for pending replies and timers. Mustn't happen on the server's own thread,
// which can't join itself.
HttpServer::~HttpServer() {
  desk->io.stop();
  desk->thread.join();
}

void HttpServer::Release(const std::string& held) {
  asio::post(desk->io, [this, held] {
    // An empty name releases everything. The replies are sent from inside the predicate, which
    // works because Send merely starts operations and doesn't change the list.
    std::erase_if(desk->held, [&](const auto& one) {
      if (!held.empty() && one.first != held) return false;
      one.second();
      return true;
    });
  });
}

void HttpServer::After(std::chrono::milliseconds time, std::function<void()> action) {
  auto timer = std::make_shared<asio::steady_timer>(desk->io, time);
  // The callback holds the timer; otherwise it would be destroyed on return and the wait
  // cancelled.
  timer->async_wait([timer, action = std::move(action)](beast::error_code fault) {
    if (!fault) engine::Guarded("local casino", action);
  });
}

// The real port, also when the constructor was given 0 and the system chose one.
int HttpServer::Port() const { return desk->acceptor.local_endpoint().port(); }

}  // namespace standin
