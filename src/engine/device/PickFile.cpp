#include "engine/device/PickFile.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <future>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

using Done = std::function<void(const std::filesystem::path&)>;

// What a program writes until it ends; nothing when it can't be started.
std::optional<std::future<std::string>> Run(std::vector<std::string> words) {
  int ends[2];
  if (pipe2(ends, O_CLOEXEC) != 0) return {};
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  pid_t child = 0;
  bool started = posix_spawnp(&child, words[0].c_str(), &actions, nullptr, arguments.data(), environ) == 0;
  posix_spawn_file_actions_destroy(&actions);
  close(ends[1]);
  if (!started) {
    close(ends[0]);
    return std::nullopt;
  }
  std::promise<std::string> promise;
  auto written = promise.get_future();
  std::thread([from = ends[0], child, promise = std::move(promise)]() mutable {
    std::string text;
    char part[4096];
    for (ssize_t count; (count = read(from, part, sizeof part)) > 0;) text.append(part, static_cast<size_t>(count));
    close(from);
    waitpid(child, nullptr, 0);
    promise.set_value(std::move(text));
  }).detach();
  return written;
}

// Waits for the windows that are open.
struct Picker : Owner {
  std::vector<std::pair<std::future<std::string>, Done>> open;
  Picker() { World::Current().Answers.Subscribe(this, &Picker::Poll); }
  void Poll() {
    for (size_t i = 0; i < open.size();) {
      if (open[i].first.wait_for(std::chrono::seconds(0)) != std::future_status::ready) {
        ++i;
        continue;
      }
      std::string chosen = Trim(open[i].first.get());
      Done done = std::move(open[i].second);
      open.erase(open.begin() + static_cast<std::ptrdiff_t>(i));
      if (!chosen.empty()) done(chosen);
    }
  }
};

}  // namespace

bool PickFile(const std::string& title, Done done) {
  const char* given = std::getenv("MARQUELL_PICKER");  // a program that writes the file's name
  std::vector<std::vector<std::string>> ways = {{"zenity", "--file-selection", "--title=" + title},
                                                {"kdialog", "--title", title, "--getopenfilename"}};
  if (given && *given) ways = {{given}};
  for (auto& way : ways)
    if (auto written = Run(way)) {
      World::Current().Service<Picker>().open.emplace_back(std::move(*written), std::move(done));
      return true;
    }
  MQLogger::LogWarning("nothing here lets the player choose a file");
  return false;
}

}  // namespace engine
