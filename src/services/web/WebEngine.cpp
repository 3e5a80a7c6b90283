#include "services/web/WebEngine.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <cstdlib>
#include <thread>

#include "core/IPlayer.h"
#include "engine/files/Files.h"

namespace services {

// Held by the thread that waits for its end, and by the engine until that lets go.
struct BrowserProcess {
  pid_t id = 0;
  std::filesystem::path folder;
  std::atomic<bool> isForgotten = false;  // the folder goes with it
};

namespace {

using std::filesystem::path;

std::vector<std::weak_ptr<BrowserProcess>> processes;

std::shared_ptr<BrowserProcess> UserOf(const path& folder) {
  std::erase_if(processes, [](const auto& one) { return one.expired(); });
  for (const auto& one : processes)
    if (auto process = one.lock(); process && process->folder == folder) return process;
  return nullptr;
}

path AllFolders() { return UserFolder() / "web"; }
path OwnFolder() { return AllFolders() / std::to_string(CurrentPlayer()); }

void Remove(const path& folder) {
  std::error_code none;  // what stays goes at the next start
  std::filesystem::remove_all(folder, none);
}

// It reads its commands from file 3 and writes to file 4. Nothing else that we have open reaches it, and it leads a
// group, so that all it started can be ended with it.
pid_t Spawn(std::vector<std::string> words, int line) {
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  for (int file : {5, 3, 4}) posix_spawn_file_actions_adddup2(&files, file == 5 ? line : 5, file);
  posix_spawn_file_actions_addclosefrom_np(&files, 5);
  for (int file : {0, 1, 2}) posix_spawn_file_actions_addopen(&files, file, "/dev/null", O_RDWR, 0);
  posix_spawnattr_t group;
  posix_spawnattr_init(&group);
  posix_spawnattr_setflags(&group, POSIX_SPAWN_SETPGROUP);
  pid_t child = 0;
  if (posix_spawnp(&child, arguments[0], &files, &group, arguments.data(), environ) != 0) child = 0;
  posix_spawnattr_destroy(&group);
  posix_spawn_file_actions_destroy(&files);
  return child;
}

// A browser ends when its line is closed. One that hangs is ended, three seconds later.
void Attend(const std::shared_ptr<BrowserProcess>& process) {
  for (int waited = 0; waitpid(process->id, nullptr, WNOHANG) == 0;) {
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    if (process.use_count() == 1 && ++waited == 60) kill(-process->id, SIGKILL);
  }
  if (process->isForgotten) Remove(process->folder);
}

}  // namespace

// ---- its life

bool WebEngine::CanStart() { return !UserOf(OwnFolder()); }

bool WebEngine::Start(float pixelRatio) {
  Stop();
  ForgetOthers();
  int ends[2];
  if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return false;
  const char* given = std::getenv("MARQUELL_BROWSER");  // a program that understands the same
  std::vector<std::string> words = {given && *given ? given : "chromium-headless-shell",
                                    "--remote-debugging-pipe",
                                    "--user-data-dir=" + OwnFolder().string(),
                                    "--force-device-scale-factor=" + std::to_string(pixelRatio),
                                    "--block-new-web-contents",
                                    "--disable-background-networking",
                                    "--disable-breakpad"};
  if (!hasSandbox) words.emplace_back("--no-sandbox");
  else if (getuid() == 0) MQLogger::LogError("Web pages don't open for root: start the client as an ordinary user");
  pid_t id = Spawn(words, ends[1]);
  close(ends[1]);
  if (id == 0) {
    close(ends[0]);
    return false;
  }
  line = ends[0];
  process = std::make_shared<BrowserProcess>();
  process->id = id;
  process->folder = OwnFolder();
  processes.push_back(process);
  std::thread([process = process] { Attend(process); }).detach();
  Attach();
  return true;
}

void WebEngine::Stop() {
  if (line >= 0) close(std::exchange(line, -1));
  process.reset();
  awaited.clear();
  session.clear();
  outgoing.clear();
  incoming.clear();
}

void WebEngine::ForgetOthers() {
  std::error_code none;
  for (const auto& entry : std::filesystem::directory_iterator(AllFolders(), none)) {
    if (entry.path() == OwnFolder()) continue;
    if (auto process = UserOf(entry.path())) process->isForgotten = true;
    else Remove(entry.path());
  }
}

void WebEngine::Attach() {
  Tell("Target.createTarget", Json::Object({{"url", "about:blank"}}), [this](const Json& made) {
    Json page = Json::Object({{"targetId", made["targetId"]}, {"flatten", true}});
    Tell("Target.attachToTarget", page, [this](const Json& attached) {
      session = attached["sessionId"].Text();
      Ready.Raise();
    });
  });
}

// ---- what is said: JSON, and a nought after each message

void WebEngine::Tell(const char* command, Json values, Then then) {
  if (!IsRunning()) return;
  Json message = Json::Object({{"id", ++commands}, {"method", command}, {"params", std::move(values)}});
  if (!session.empty()) message.Set("sessionId", session);
  if (then) awaited[commands] = std::move(then);
  (outgoing += message.Write()) += '\0';
  Write();
}

void WebEngine::Write() {
  ssize_t sent = send(line, outgoing.data(), outgoing.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
  if (sent > 0) outgoing.erase(0, static_cast<size_t>(sent));
}

void WebEngine::Poll() {
  if (!IsRunning()) return;
  if (!outgoing.empty()) Write();
  static std::array<char, 1 << 18> buffer;
  std::vector<std::string> messages;
  ssize_t got;
  while ((got = recv(line, buffer.data(), buffer.size(), MSG_DONTWAIT)) > 0) {
    std::string_view part(buffer.data(), static_cast<size_t>(got));
    for (size_t end; (end = part.find('\0')) != part.npos; part.remove_prefix(end + 1)) {
      incoming += part.substr(0, end);
      messages.push_back(std::exchange(incoming, {}));
    }
    incoming += part;
  }
  bool isOver = got == 0 || (errno != EAGAIN && errno != EINTR);
  auto current = process;
  for (const std::string& message : messages) {
    if (process != current) return;  // somebody has closed the page meanwhile
    if (auto json = Json::Parse(message)) Hear(*json);
  }
  if (!isOver || process != current) return;
  Stop();
  Gone.Raise();
}

void WebEngine::Hear(const Json& message) {
  if (!message.Has("id")) return Reported.Raise(message["method"].Text(), message["params"]);
  auto found = awaited.extract(message["id"].Int());
  if (found) found.mapped()(message["result"]);
}

}  // namespace services
