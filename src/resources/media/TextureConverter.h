#pragma once

#include <string>

#include "engine/render/Texture.h"
#include "engine/template/Field.h"

/// A designers' tool: when it starts, it makes the two maps of a model into the PNG files that the game's shaders read.
class TextureConverter : public Engine::Component {
public:
    enum class TEXTURE_TYPE { ALBEDO, MATALLIC };

    void OnStart() override;

    /// The file is named by its path below the content project's asset folder. False when there is none.
    bool ExportTGATexture(TEXTURE_TYPE type, const std::string& filePathName) const;
    void ConverTexture(TEXTURE_TYPE type, Engine::Texture& texture) const;

private:
    Engine::Field<std::string> _albedoFilePathName{this, "_albedoFilePathName"};
    Engine::Field<std::string> _metallicFilePathName{this, "_metallicFilePathName"};
    Engine::Field<float> _miniMetallic{this, "_miniMetallic", 0.1f};
    Engine::Field<float> _powerRatioMetallic{this, "_powerRatioMetallic", 5.0f};
};
