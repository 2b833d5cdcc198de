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
// Whether a sound belongs to the group. Only the sound's name is compared with that of the group. A number at
// its end does not matter, even if there is no recording with this number.
bool isInAudioGroup(data::AudioSourceType, data::AudioGroupType);
}  // namespace App::ConfigAudio
