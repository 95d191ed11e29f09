/*
 * Registers MovieFile and finds subtitles by playback second.
 */
#include "app/web/MovieFile.h"

#include "engine/template/AssetFields.h"

namespace Newbie::Movie {

ENGINE_ASSET(MovieFile);

const SubtitleInfo* MovieFile::GetSubtitleByFrame(float second) const {
    // Ends are exclusive: at 5, a 2–5 line yields to 5–8.
    for (const auto& line : subtitle)
        if (line->beginSecond <= second && second < line->endSecond) return &line.Get();
    return nullptr;
}

}  // namespace Newbie::Movie
