#pragma once
#include <future>

#include "engine/draw/Bitmap.h"

namespace engine {

// Reads pictures from files on threads of its own, so that a page that opens finds them ready.
class PictureReader {
 public:
  struct Result {
    std::optional<Bitmap> bitmap;
    std::string error;
  };
  static PictureReader& Instance();
  // Premultiplied, as the graphics side wants it. Whoever sets `begun` first reads it: the reader, or somebody who can't wait.
  using Begun = std::shared_ptr<std::atomic<bool>>;
  std::future<Result> Read(std::filesystem::path file, Begun begun, bool halved);
  static Result ReadNow(const std::filesystem::path& file, bool halved);

  // What a server sent: shrunk to the largest side that may be, refused when it is more than twice that.
  std::future<Result> Read(std::string bytes, int largestSide);
  static Result ReadNow(std::string_view bytes, int largestSide);

 private:
  PictureReader();
  std::future<Result> Add(std::packaged_task<Result()> task);
  void Work();
  std::mutex lock;
  std::condition_variable more;
  std::deque<std::packaged_task<Result()>> tasks;
};

}  // namespace engine
