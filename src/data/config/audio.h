#pragma once
#include <vector>

namespace data {
enum class AudioCategoryType : int;
enum class AudioGroupType : int;
enum class AudioSourceType : int;
}  // namespace data

namespace App::ConfigAudio {
// Whose volume a sound obeys.
data::AudioCategoryType AudioCategory(data::AudioSourceType);

// The sounds that stand for one another, one for each take; none for a group that has no recordings.
std::vector<data::AudioSourceType> SFX_AUDIO_GROUP(data::AudioGroupType);
// Whatever its number is, also one past the last take, or none.
bool isInAudioGroup(data::AudioSourceType, data::AudioGroupType);
}  // namespace App::ConfigAudio
