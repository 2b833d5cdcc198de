#include "bench.h"
#include "engine/content/resources.h"
#include "engine/motion/animator.h"
#include "engine/motion/model.h"
#include "engine/motion/on_bone.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"

BENCH(Motion) {
  Clock clock;
  Scene scene(clock);
  const auto frame = [&] { scene.frame(1.0 / 30); };
  std::vector<Animator*> all;
  for (int i = 0; i < 200; ++i) {
    all.push_back(
        resources().instantiate("Prefabs/Monsters/Dino", scene.root())->findWithin<Animator>().get());
    all.back()->set("RunSpeed", 1);
    all.back()->set("CharacterAnimationState", i % 2);
  }
  measure("200 monsters that walk or stand", 500us, frame);
  measure("and attack all the time", 800us, [&] {
    for (auto* animator : all) {
      if (animator->state().progress > 0.5) animator->setTrigger("Attack");
    }
    frame();
  });
  for (auto* animator : all) {
    SceneObject& muzzle = animator->object().addChild("muzzle", false);
    muzzle.add<OnBone>().bone = "jaw";
    muzzle.setActive(true);
  }
  measure("and carry a muzzle on their jaws", 600us, frame);
  scene.clear();

  SceneObject& panel = scene.root().addChild("panel");
  float value = 0;
  measure("1,000 tweens at play", 150us, [&] {
    static int frames = 0;
    for (int i = 0; frames % 30 == 0 && i < 1000; ++i) {
      Sequence()
          .then(tweenTo(
              1.0f, 1, [&] { return value; }, [&](float v) { value = v; }))
          .start(panel);
    }
    ++frames;
    frame();
  });
}
