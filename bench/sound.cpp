#include "bench.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "engine/sound/sound_player.h"

BENCH(Sound) {
  Clock clock;
  Scene scene(clock);
  std::vector<AudioSource*> sources;
  const char* clips[] = {"tap_1", "step_heavy_1", "dino_roars_1", "cannon_1", "wind"};
  const auto frame = [&] {
    for (size_t i = 0; i < sources.size(); ++i) {
      if (sources[i]->isPlaying()) continue;
      sources[i]->clip = clips[i % std::size(clips)];
      sources[i]->play();
    }
    scene.frame(1 / 60.0);
  };
  for (int i = 0; i < 60; ++i) {
    auto& object = scene.root().addChild("source");
    object.setPosition({i % 8 * 3.0f, 0, i / 8 * 3.0f});
    sources.push_back(&object.add<AudioSource>());
    sources.back()->spatialBlend = 1;
  }
  scene.root().addChild("ears").add<AudioListener>();
  measure("a frame with 60 sources, in silence", 3us, frame);

  auto& sound = soundPlayerOf(scene);
  sound.speakers = Speakers::inMemory();
  auto& music = scene.root().addChild("music").add<AudioSource>();
  music.clip = "day";
  music.loop = true;
  music.play();
  measure("a frame with 60 sources and music, 32 of them heard and mixed", 300us, [&] {
    frame();
    sound.speakers->record(1 / 60.0);
  });
}
