#pragma once
#include <vector>

namespace data {
enum class AudioCategoryType : int;
enum class AudioGroupType : int;
enum class AudioSourceType : int;
}  // namespace data

namespace App::ConfigAudio {
// Returns the category of a sound, which decides how the mixer sets its volume.
data::AudioCategoryType AudioCategory(data::AudioSourceType);

// Returns the sounds of a group, one for each recording.
std::vector<data::AudioSourceType> SFX_AUDIO_GROUP(data::AudioGroupType);
bool isInAudioGroup(data::AudioSourceType, data::AudioGroupType);
}  // namespace App::ConfigAudio
