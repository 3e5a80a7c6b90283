/*
 * Decodes pictures on a few background threads that share one queue. Read adds a task and returns
 * its future, Work runs the tasks in order of arrival, and ReadNow does the decoding for them or
 * for a caller that can't wait.
 */
#include "engine/draw/PictureReader.h"

#include <utility>

#include "engine/draw/Gl.h"
#include "engine/files/Files.h"

namespace engine {

PictureReader& PictureReader::Instance() {
  static PictureReader* reader = new PictureReader();  // its threads run until the process ends
  return *reader;
}

PictureReader::PictureReader() {
  // The core count may be reported as 0, so at least one thread is started.
  unsigned threads = std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u);
  for (unsigned i = 0; i < threads; i++) std::thread([this] { Work(); }).detach();
}

void PictureReader::Work() {
  while (true) {
    std::unique_lock held(lock);
    more.wait(held, [&] { return !tasks.empty(); });
    auto task = std::move(tasks.front());
    tasks.pop_front();
    // Decoding runs without the lock, so others can queue and take tasks meanwhile.
    held.unlock();
    task();
  }
}

std::future<PictureReader::Result> PictureReader::Read(Source source, Begun begun, bool halved) {
  // The exchange asks and claims in one step. Whoever comes second gets an empty result, with
  // neither bitmap nor error.
  std::packaged_task<Result()> task(
      [=, source = std::move(source)] { return begun->exchange(true) ? Result{} : ReadNow(source, halved); });
  auto result = task.get_future();
  {
    std::lock_guard held(lock);
    tasks.push_back(std::move(task));
  }
  more.notify_one();
  return result;
}

PictureReader::Result PictureReader::ReadNow(const Source& source, bool halved) {
  constexpr int largestSide = 2048;  // of a server's, in pixels
  Result result;
  if (source.bytes) {
    result.bitmap = Bitmap::Decode(*source.bytes, &result.error, 2 * largestSide);
  } else {
    result.bitmap = Bitmap::Decode(ReadFile(source.file).value_or(""), &result.error);
  }
  if (!result.bitmap) return result;
  Bitmap& bitmap = *result.bitmap;
  if (const int longer = std::max(bitmap.width, bitmap.height); source.bytes && longer > largestSide) {
    // The longer side becomes 2048: 4000 by 1000 gives 2048 by 512.
    auto scaled = [&](int side) { return std::max(1, side * largestSide / longer); };
    bitmap = bitmap.Resampled(scaled(bitmap.width), scaled(bitmap.height));
  }
  Texture::Premultiply(bitmap);
  if (halved) bitmap = bitmap.Halved();
  return result;
}

}  // namespace engine
