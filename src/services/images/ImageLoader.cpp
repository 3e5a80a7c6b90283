#include "services/images/ImageLoader.h"

#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/ui/Image.h"

namespace services {
namespace {

constexpr size_t longest = 8 << 20;  // bytes of one picture

struct Waiting {
  Ref<Owner> owner;
  std::function<void(PicturePtr)> done;
};

struct Loads : Owner {
  std::map<std::string, std::vector<Waiting>> running;        // by address
  std::map<std::string, std::weak_ptr<const Picture>> inUse;  // what is on the screen isn't read twice
  std::map<const Image*, std::string> wanted;                 // the last address that an image was to show
};
Loads& All() { return World::Current().Service<Loads>(); }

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

void ImageLoader::GetSpriteForImage(Owner* owner, const std::string& imageUrl, Image* imageResult,
                                    std::function<void()> onFinishLoad, std::function<void()> onIconDownloadError) {
  if (imageResult) All().wanted[imageResult] = imageUrl;
  Load(owner, imageUrl, [=, image = Ref(imageResult)](PicturePtr picture) {
    // A row that was used again meanwhile shows something else by now.
    auto wanted = All().wanted.find(imageResult);
    bool isWanted = wanted != All().wanted.end() && wanted->second == imageUrl;
    if (isWanted) All().wanted.erase(wanted);
    if (picture && image && isWanted) image->SetPicture(picture);
    if (const auto& told = picture ? onFinishLoad : onIconDownloadError) told();
  });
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
