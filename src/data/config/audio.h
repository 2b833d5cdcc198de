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

// Returns the sounds of a group, one for each recording; empty if there are no recordings.
std::vector<data::AudioSourceType> SFX_AUDIO_GROUP(data::AudioGroupType);
// Whether a sound belongs to the group. This depends only on the sound's name, without the number at its end.
bool isInAudioGroup(data::AudioSourceType, data::AudioGroupType);
}  // namespace App::ConfigAudio
