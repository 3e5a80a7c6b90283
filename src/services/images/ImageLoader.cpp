#include "services/images/ImageLoader.h"

#include "engine/files/Files.h"
#include "engine/net/Http.h"

namespace services {
namespace {

constexpr size_t longest = 8 << 20;  // bytes of one picture

struct Waiting {
  Ref<Owner> owner;
  std::function<void(PicturePtr)> done;
};

struct Loads {
  std::map<std::string, std::vector<Waiting>> running;        // by address
  std::map<std::string, std::weak_ptr<const Picture>> inUse;  // what is on the screen isn't read twice
};
Loads& All() {
  static Loads& all = *new Loads;
  return all;
}

std::filesystem::path CacheFile(const std::string& url) { return CacheFolder() / "images" / HashText(url); }

PicturePtr Read(const std::string& url, std::string_view bytes, std::string* fault = nullptr) {
  auto bitmap = Bitmap::Decode(bytes, fault);
  return bitmap ? Picture::FromBitmap(url, std::move(*bitmap)) : nullptr;
}

void Finish(const std::string& url, const PicturePtr& picture) {
  if (picture) All().inUse[url] = picture;
  auto all = All().running.extract(url);  // who is told may ask again
  if (all.empty()) return;
  for (Waiting& waiting : all.mapped())
    if (waiting.owner) Guarded("a picture has come", [&] { waiting.done(picture); });
}

void Fail(const std::string& url, const std::string& message) {
  LogError("Error downloading image: " + message);
  Finish(url, nullptr);
}

void Download(const std::string& url) {
  HttpRequest request{.url = url};
  request.maxBytes = longest;
  Http::Shared().Send(std::move(request), [url](HttpAnswer answer) {
    if (!answer.IsSuccess())
      return Fail(url, (answer.error.empty() ? "status " + std::to_string(answer.status) : answer.error) + " : " + url);
    std::string fault;
    PicturePtr picture = Read(url, answer.body, &fault);
    if (!picture) return Fail(url, fault + " : " + url);
    WriteFile(CacheFile(url), answer.body);
    Finish(url, picture);
  });
}

void Begin(const std::string& url) {
  if (url.empty()) return Fail(url, "image url is empty");
  if (PicturePtr picture = All().inUse[url].lock()) return Finish(url, picture);
  if (auto bytes = ReadFile(CacheFile(url)))
    if (PicturePtr picture = Read(url, *bytes)) return Finish(url, picture);
  Download(url);
}

}  // namespace

void ImageLoader::Load(Owner* owner, const std::string& imageUrl, std::function<void(PicturePtr)> done) {
  auto& waiting = All().running[imageUrl];
  waiting.push_back({owner, std::move(done)});
  if (waiting.size() == 1) World::Current().Later([imageUrl] { Begin(imageUrl); });
}

void ImageLoader::GetSprite(Owner* owner, const std::string& imageUrl, int index,
                            std::function<void(PicturePtr, int)> onFinishLoad,
                            std::function<void()> onIconDownloadError) {
  Load(owner, imageUrl, [=](PicturePtr picture) {
    if (picture && onFinishLoad) onFinishLoad(picture, index);
    if (!picture && onIconDownloadError) onIconDownloadError();
  });
}

}  // namespace services
