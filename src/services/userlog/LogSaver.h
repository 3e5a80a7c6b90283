#pragma once
#include <filesystem>
#include <memory>

#include "engine/scene/Component.h"

namespace services {

// Keeps what the client and the engine log, for the support team: one file a day below user_logs/, ten days long. Lines
// are gathered in memory, from whatever thread, and written every three seconds, as long as the disk has room for what
// matters more.
class LogSaver : public Component {
 public:
  static LogSaver* Instance();
  static std::filesystem::path Folder();
  static constexpr size_t mostBytes = 30 << 20;  // the newest ones are uploaded; nobody needs what is older

  void Save();

  void OnCreate() override;
  void OnDestroy() override;

 private:
  void OnPause(bool pause);
  Routine SaveForever();

  struct Buffer;
  std::shared_ptr<Buffer> buffer;  // threads that log may hold it longer than this component lives
  int listener = 0;
};

}  // namespace services
