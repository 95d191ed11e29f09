#pragma once

#include "engine/template/Template.h"
#include "engine/view/Renderer.h"

/// A designers' tool that finds transparent models whose shadow settings are not as wanted.
class TemplateMeshScanAndFix : public Engine::Component {
public:
    using Templates = std::vector<std::shared_ptr<Engine::Template>>;

    Engine::Field<Templates> templates{this, "templates"};
    Engine::Field<Templates> filtered{this, "filtered"};  ///< those that the last scan found

    // Which of them are put right: by a part of the mesh's name, or else when they have fewer vertices than this.
    Engine::Field<int> verticeCount{this, "verticeCount"};
    Engine::Field<std::string> meshKeyword{this, "meshKeyword"};

    // What is wanted.
    Engine::Field<bool> receiveShadow{this, "receiveShadow"};
    Engine::Field<Engine::ShadowCasting> shadowCastingMpde{this, "shadowCastingMpde"};
    Engine::Field<Engine::ProbeUse> lightProbeUsage{this, "lightProbeUsage"};
    Engine::Field<Engine::ProbeUse> reflectionProbeUsage{this, "reflectionProbeUsage"};

    void ScanTemplates() { Scan(Found::Reported); }
    void ScanTemplatesAndFix() { Scan(Found::Fixed); }

private:
    enum class Found { Reported, Fixed };
    void Scan(Found found);
    /// Whether the template has a renderer of the kind.
    bool ScanTemplate(const Engine::Template& scanned, Found found);
};
