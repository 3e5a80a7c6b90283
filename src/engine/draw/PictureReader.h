#pragma once
#include <atomic>
#include <condition_variable>
#include <deque>
#include <filesystem>
#include <future>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "engine/draw/Bitmap.h"

namespace engine {

// Reads pictures on threads of its own, so that a page that opens finds them ready.
class PictureReader {
 public:
  struct Source {
    std::filesystem::path file;
    std::shared_ptr<const std::string> bytes;  // from a server: shrunk to what may be, refused when far larger
  };
  struct Result {  // premultiplied, as the graphics side wants it
    std::optional<Bitmap> bitmap;
    std::string error;
  };
  static PictureReader& Instance();
  // A picture is read by the thread that sets `begun` first: the reader's own, or one that can't wait for it.
  using Begun = std::shared_ptr<std::atomic<bool>>;
  std::future<Result> Read(Source source, Begun begun, bool halved);
  static Result ReadNow(const Source& source, bool halved = false);

 private:
  PictureReader();
  void Work();
  std::mutex lock;
  std::condition_variable more;
  std::deque<std::packaged_task<Result()>> tasks;
};

}  // namespace engine
