/*
 * Builds the game's templates on the first Init, then on each Init asks all found elements to get
 * ready and counts their answers.
 */
#include "play/spare/GameElements.h"

#include "engine/scene/Object.h"

namespace play {

GameElements::~GameElements() {
  for (Object* piece : pieces)
    if (piece) piece->Destroy();
}

void GameElements::Init(std::function<void()> done) {
  if (!std::exchange(isBuilt, true) && game)
    for (const Template& one : game->gameElements) {
      pieces.push_back(one.Build(nullptr));
      for (auto* element : pieces.back()->GetAllBelow<IGameElement>(Inactive::Include)) elements.push_back(element);
    }
  ready = 0;
  // Without elements no answer would ever come, so done is called at once.
  if (elements.empty()) return done();
  for (const auto& element : elements)
    element->Init(WhileAlive(this, [this, done, time = ++times] {
      // After a second Init `times` is 2, so a late answer that carries 1 is not counted.
      if (time == times && ++ready == elements.size()) done();
    }));
}

}  // namespace play
