/*
 * Shows gains either as a splash below the balance or as one element for each reason, both taken
 * from pools that OnStart has to fill first. A splash reports its end through its callback, an
 * element through AnimationEnded, which OnEndAnimation passes on as AnimationWithReasonEnded.
 * spawnedTemplates and flyers hold what is on screen, and their sizes together give a new splash
 * its row. Page changes hide or drop elements but leave the splashes.
 */
#include "features/wallet/MetaMoneyFlyer.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/Features.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "shell/loading/IGameLoader.h"

namespace features::wallet {
namespace {
const Component::Known<ParentFlyerMetaMoneyWithReason> parent;
const Component::Known<SplashMoneyAnimation> splashKnown;
const Component::Known<MetaMoneyFlyer> known;

bool IsGame(PageId page) { return GameOf(page) && page != PageId::SuperWheel; }
}  // namespace

void SplashMoneyAnimation::Set(const std::vector<ExchangeRate>& rates, Object* money, int row,
                               std::function<void()> callBack) {
  // A pooled splash may still carry a motion or a waiting routine from its last use, which would
  // run into the new one.
  moving.Kill();
  StopRoutines();
  group->SetAlpha(0);
  text->SetText(RatesText(rates));
  WaitForPopupsAndStart(money, row, std::move(callBack));
}

Routine SplashMoneyAnimation::WaitForPopupsAndStart(Ref<Object> money, int row, std::function<void()> callBack) {
  // A loader or money that is null doesn't hold up the wait. The group stays at alpha 0 until it
  // is over.
  co_await Until([money] {
    auto* loader = GetController<IGameLoader>();
    return (!loader || !loader->IsActive()) && (!money || (money->IsActiveInTree() && money->IsShown()));
  });
  // Rows go down by 32 from the lower edge: row 0 stands at min.y + 8, row 1 at min.y - 24. The
  // point is then turned from local into world space.
  if (money)
    Host()->SetWorldPosition(money->World()(Vec2{0, money->LocalArea().min.y + 8 - 32 * static_cast<float>(row)}));
  Host()->SetScale(0.4f);
  group->SetAlpha(1);
  // Append follows and Join runs beside: 0.35 to grow, 1.6 to stand, 0.45 to leave, 2.4 in all.
  // Without money it shrinks where it is.
  moving = Sequence(this);
  moving.Append(ScaleTo(Host(), 1, 0.35f).SetEase(Ease::OutBack));
  moving.AppendInterval(1.6f);
  moving.Append(FadeTo(group, 0, 0.45f).SetEase(Ease::InQuad));
  moving.Join(ScaleTo(Host(), 0.3f, 0.45f).SetEase(Ease::InQuad));
  if (money) moving.Join(MoveWorldTo(Host(), money->WorldCenter(), 0.45f).SetEase(Ease::InQuad));
  if (callBack) moving.OnComplete(std::move(callBack));
}

void MetaMoneyFlyer::OnStart() {
  splashes = std::make_unique<ObjectPool>(splash, Host());
  for (const Json& entry : FeatureEntries("gainFlyers")) {
    auto pool = std::make_unique<ObjectPool>(Template(entry.Text()), Host());
    if (auto* sample = pool->Sample<FlyerMetaMoneyWithReasonPrefab>()) pools[sample->ReasonAdd()] = std::move(pool);
  }
  if (auto* navigator = GetController<IPageNavigator>()) {
    navigator->PageChanged.Subscribe(this, &MetaMoneyFlyer::OnPageChanged);
    navigator->SubPageChanged.Subscribe(this, &MetaMoneyFlyer::OnSubPageChanged);
  }
}

// ---- without a reason

void MetaMoneyFlyer::ShowAddMetaMoneyAnimation(const std::vector<ExchangeRate>& rates, Object* money,
                                               std::function<void()> callBack) {
  if (rates.empty() || !splashes) return;
  auto* shown = splashes->Take<SplashMoneyAnimation>(Host());
  if (!shown) return;
  spawnedTemplates.emplace_back(shown);
  // The new splash is already in the list, hence the -1: after one splash and one element it gets
  // 2 + 1 - 1, row 2.
  int row = static_cast<int>(spawnedTemplates.size() + flyers.size()) - 1;
  shown->Set(rates, money, row, [this, callBack = std::move(callBack)] {
    // The first splash to end takes down the whole list and runs its callBack. One that finds the
    // list empty runs nothing.
    if (spawnedTemplates.empty()) return;
    for (const auto& one : std::exchange(spawnedTemplates, {})) ObjectPool::Recycle(one->Host());
    if (callBack) callBack();
  });
}

// ---- with one

ParentFlyerMetaMoneyWithReason* MetaMoneyFlyer::ParentOf(ReasonAddData reason, Object* money) const {
  for (const Object* layer : {static_cast<const Object*>(Host()), static_cast<const Object*>(money)})
    for (auto* one : layer->GetAllBelow<ParentFlyerMetaMoneyWithReason>())
      if (one->ReasonAdd() == reason) return one;
  MQLogger::LogError("Can't Find parent for add reason " + NameOf(reason));
  return nullptr;
}

void MetaMoneyFlyer::ShowAddSparkMetaMoneyAnimationWithReason(ReasonAddData reason,
                                                              const std::vector<ExchangeRate>& rates, Object* money,
                                                              bool isLastSpark) {
  auto pool = pools.find(reason);
  if (pool == pools.end()) return MQLogger::LogError("nothing shows gains of " + NameOf(reason));
  auto* place = ParentOf(reason, money);
  if (!place) return;
  auto& flyer = flyers[reason];
  // An element of this reason that is still in the air is used again and only gets new data. Init
  // and the subscription belong to taking one from the pool.
  if (!flyer) {
    flyer = pool->second->Take<FlyerMetaMoneyWithReasonPrefab>(place->Host());
    flyer->Init();
    flyer->AnimationEnded.Subscribe(this, &MetaMoneyFlyer::OnEndAnimation);
  }
  flyer->Host()->SetScale(1);
  flyer->Host()->SetPosition({});
  flyer->Set(rates, {}, ExtraDataSparkingSlot{isLastSpark, Host(), place->Host(), money});

  Decimal amount;
  // The sum runs over all currencies: 90 crystals and 5 rubies are reported as 95.
  for (const ExchangeRate& rate : rates) amount += rate.amount;
  Analytic::Send({"mq_sparks_get_meta_money_spark", {{{"ReasonAddData", reason}, {"Amount", amount}}}});
}

void MetaMoneyFlyer::OnEndAnimation(ReasonAddData reason) {
  if (auto found = flyers.find(reason); found != flyers.end()) {
    auto flyer = found->second;
    // It leaves the map before the event is raised, so a listener that shows the same reason again
    // gets an element from the pool, not the one just recycled.
    flyers.erase(found);
    if (flyer) {
      flyer->AnimationEnded.Drop(this);
      ObjectPool::Recycle(flyer->Host());
    }
  }
  AnimationWithReasonEnded.Raise();
}

void MetaMoneyFlyer::DropElements() {
  for (const auto& [reason, flyer] : std::exchange(flyers, {})) {
    if (!flyer) continue;
    flyer->AnimationEnded.Drop(this);
    ObjectPool::Recycle(flyer->Host());
  }
}

// No end event is raised, and a splash callback that still comes finds its list empty.
void MetaMoneyFlyer::DropAll() {
  DropElements();
  for (const auto& one : std::exchange(spawnedTemplates, {})) ObjectPool::Recycle(one->Host());
}

// The sparks of a slot belong beside its reels.
void MetaMoneyFlyer::OnPageChanged(IPage* page) {
  if (page->PageIdentifier() == PageId::GameSelector) return DropElements();
  if (auto found = flyers.find(ReasonAddData::SparklingSlot); found != flyers.end() && found->second)
    found->second->SetActive(IsGame(page->PageIdentifier()));
}

void MetaMoneyFlyer::OnSubPageChanged(ISubPage* subPage) {
  auto found = flyers.find(ReasonAddData::SparklingSlot);
  auto* navigator = GetController<IPageNavigator>();
  // On the super wheel a change of subpage must not bring back what OnPageChanged has hidden.
  if (found == flyers.end() || !found->second || navigator->CurrentPageId() == PageId::SuperWheel) return;
  found->second->SetActive(subPage->SubPage() == SubPageId::Game);
}

}  // namespace features::wallet
