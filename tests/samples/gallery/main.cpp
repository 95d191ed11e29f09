// Draws the samples of all windows, or of one, and tells what the checks find in them.

#include <unistd.h>

#include <future>
#include <iostream>
#include <ranges>

#include "core/program/CommandLine.h"
#include "core/program/RequireWritable.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/kit/NearestNames.h"
#include "engine/render/Graphics.h"
#include "engine/render/Picture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "opengl/Offscreen.h"
#include "samples/Sample.h"

namespace {

using namespace Engine;
namespace fs = std::filesystem;

constexpr int ThumbnailWidth = 480, ThumbnailHeight = 270;

// The values given here hold unless the command line overwrites them.
struct Wishes {
    fs::path folder = "build/gallery";
    std::string window;  ///< empty for all
};

// Can be moved but not copied, because of the future, whose get() works once only.
struct Exhibit {
    std::string name;
    std::size_t findings;
    /// Comes when the picture is written; the next sample is drawn meanwhile.
    std::future<Texture> thumbnail;
};

/// On a terminal, since all samples take minutes.
void TellProgress(const std::string& text) {
    static const bool isSeen = isatty(STDERR_FILENO);
    // Returns to the start of the line and erases it, so each text replaces the last one and an
    // empty text just clears it.
    if (isSeen) std::cerr << "\r\x1b[K" << text << std::flush;
}

void WritePng(const fs::path& file, const Texture& picture) {
    ReplaceFile(file, EncodePng(picture, PngColors::WithoutAlpha));
}

/// Only this one frame is drawn, not those in which a window comes to rest.
Texture Draw(Runtime& runtime) {
    // The target must be set before the step that draws into it, and the pixels read after that
    // step.
    DrawOffscreen(runtime);
    runtime.Step();
    return runtime.Service<Graphics>().ReadScreen();
}

Exhibit Show(const Samples::Sample& sample, const fs::path& folder) {
    const std::string name = sample.window + "-" + sample.mode;
    // Each call of the callback overwrites it, so the last picture stays. It remains empty if the
    // callback is never called, which the task below takes as a sign that nothing was drawn.
    Texture picture;
    const std::vector<std::string> findings =
        Samples::Check(sample, Samples::Shapes::All, [&](Samples::Stage& stage) { picture = Draw(stage); });
    // Clears the progress line first, or the findings would be printed behind it.
    TellProgress("");
    for (const std::string& finding : findings) std::cout << name << ": " << finding << '\n';

    // The closure owns its path and its picture, so it can outlive this function on another
    // thread.
    auto write = [file = folder / (name + ".png"), picture = std::move(picture)] {
        if (picture.pixels.empty())
            fs::remove(file);  // an older picture would mislead
        else
            WritePng(file, picture);
        return Resize(picture, ThumbnailWidth, ThumbnailHeight);
    };
    // The task starts at once. An exception in it is kept until get() is called, and destroying an
    // unread future from std::async waits for its task to end.
    return {name, findings.size(), std::async(std::launch::async, std::move(write))};
}

/// The place is measured from the upper left corner.
template <class T>
T& Put(SceneObject& sheet, const Rect& place) {
    // Each edge takes a distance and a size: a place at {12, 38} of size {480, 270} lies 12 from
    // the left and 38 from the top.
    T& graphic = SceneObject::Create("Part", &sheet).Add<T>();
    graphic.GetRect().SetEdge(Edge::Left, place.min.x, place.size.x);
    graphic.GetRect().SetEdge(Edge::Top, place.min.y, place.size.y);
    return graphic;
}

Texture DrawSheet(std::span<Exhibit> exhibits) {
    constexpr float Gap = 12, CaptionHeight = 26;
    constexpr Vector2 Thumbnail{ThumbnailWidth, ThumbnailHeight}, Cell = Thumbnail + Vector2{Gap, CaptionHeight + Gap};
    constexpr Color Ground{0.02f, 0.04f, 0.07f, 1}, Faulty{1, 0.5f, 0.43f, 1};
    // Makes the sheet about square. A cell is 492 by 308, so 100 exhibits give the root of 62.6,
    // or 7.9, and thus 8 columns. There must be at least one exhibit, or the next line would
    // divide by zero; SamplesOf throws rather than answer an empty list.
    const auto columns = std::size_t(std::ceil(std::sqrt(float(exhibits.size()) * Cell.y / Cell.x)));
    // Rounds up, so that a last row which is not full still counts: (100 + 7) / 8 = 13.
    const std::size_t rows = (exhibits.size() + columns - 1) / columns;
    const Vector2 size = Cell * Vector2{float(columns), float(rows)} + Vector2{Gap, Gap};

    Runtime runtime(Clock::Mode::Stepped);
    runtime.Service<Device>().screen.Resize(int(size.x), int(size.y));
    SceneObject& sheet = SceneObject::Create("Sheet").Add<Canvas>().GetObject();
    Put<Image>(sheet, {{}, size}).SetColor(Ground);
    for (std::size_t i = 0; i < exhibits.size(); ++i) {
        Exhibit& exhibit = exhibits[i];
        // The division is done in whole numbers before the conversion to float. With 8 columns,
        // exhibit 10 is in column 2 of row 1, so its corner is at 996, 320.
        const Vector2 corner = Vector2{Gap, Gap} + Cell * Vector2{float(i % columns), float(i / columns)};
        Text& caption = Put<Text>(sheet, {corner, {Thumbnail.x, CaptionHeight}});
        caption.SetFontSize(16);
        caption.SetText(exhibit.name + (exhibit.findings ? ", findings: " + std::to_string(exhibit.findings) : ""));
        if (exhibit.findings) caption.SetColor(Faulty);
        // Here get() waits for the task of this exhibit and throws again what went wrong in it. It
        // also empties the future, so a sheet can be drawn only once from the same exhibits.
        Put<RawImage>(sheet, {corner + Vector2{0, CaptionHeight}, Thumbnail})
            .SetTexture(std::make_shared<Texture>(exhibit.thumbnail.get()));
    }
    return Draw(runtime);
}

std::vector<Samples::Sample> SamplesOf(const std::string& window) {
    std::vector<Samples::Sample> samples;
    // Gathers the names of all windows, also of those not asked for, to suggest near ones when
    // nothing matches. As a set it holds a window once, however many samples it has.
    std::set<std::string> windows;
    for (const Samples::Sample& sample : Samples::All()) {
        windows.insert(sample.window);
        if (window.empty() || sample.window == window) samples.push_back(sample);
    }
    if (!samples.empty()) return samples;
    std::string near;
    for (const std::string& name : Kit::NearestNames(window, {windows.begin(), windows.end()}) | std::views::take(5))
        near += (near.empty() ? "" : ", ") + name;
    throw std::invalid_argument("There is no window " + window + "; near are " + near);
}

/// Answers the number of findings.
std::size_t ShowAll(const Wishes& wishes) {
    const std::vector<Samples::Sample> samples = SamplesOf(wishes.window);
    const Folders folders;  // without any content no sample need try
    // Comes before the first sample, so that a folder which cannot be used is found out before
    // minutes of drawing.
    Core::RequireWritable(wishes.folder);
    std::vector<Exhibit> exhibits;
    std::size_t findings = 0;
    for (const Samples::Sample& sample : samples) {
        TellProgress(std::to_string(exhibits.size() + 1) + " of " + std::to_string(samples.size()) + ": " +
                     sample.window + "-" + sample.mode);
        // The exhibit is added only after it is drawn, which is why the progress text above adds 1
        // to the size.
        findings += exhibits.emplace_back(Show(sample, wishes.folder)).findings;
    }
    // DrawSheet has waited for all tasks when it returns, so the pictures of the samples are done
    // before the summary is printed.
    WritePng(wishes.folder / "Sheet.png", DrawSheet(exhibits));
    std::cout << "Pictures in " << wishes.folder.string() << ": " << exhibits.size() << "\nFindings: " << findings
              << '\n';
    return findings;
}

}  // namespace

int main(int count, char** words) {
    Wishes wishes;
    Core::CommandLine line("Draws every window with made-up data, and tells what is wrong with its layout.",
                           "It writes a PNG of each sample, and Sheet.png with all of them. It needs no display.");
    line.Add("--out folder", &wishes.folder, "where they go");
    line.Add("[window]", &wishes.window, "only this one, such as StoreUI");
    // Any finding makes the exit code 1, so a script can act on it.
    return line.Run(count, words, [&] { return ShowAll(wishes) == 0 ? 0 : 1; });
}
