/*
 * Walks the renderers of the listed templates, inactive ones too, and picks those with a
 * transparent material whose shadow settings differ from the wanted ones. Scan gathers the
 * templates concerned in filtered; ScanTemplate logs each hit and, in the Fixed pass, also writes
 * the wanted shadow and probe settings to the renderers that qualify.
 */
#include "resources/templates/TemplateMeshScanAndFix.h"

#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/view/MeshRenderer.h"

using CommonUtility::Debug;

ENGINE_COMPONENT(TemplateMeshScanAndFix);

void TemplateMeshScanAndFix::Scan(Found found) {
    filtered->clear();
    for (const auto& scanned : templates.Get())
        if (scanned && ScanTemplate(*scanned, found)) filtered->push_back(scanned);
}

bool TemplateMeshScanAndFix::ScanTemplate(const Engine::Template& scanned, Found found) {
    constexpr int FirstTransparentQueue = 2500;
    bool isFound = false;
    const Engine::SceneObject& root = scanned.Prototype();
    for (Engine::MeshRenderer* const renderer :
         root.GetAllInChildren<Engine::MeshRenderer>(Engine::Inactive::Include)) {
        if (renderer->receivesShadows == receiveShadow && renderer->shadowCasting == shadowCastingMpde) continue;
        const auto material = renderer->SharedMaterial();
        const auto& mesh = renderer->mesh.Get();
        if (!material || !mesh) {
            Debug::LogWarningFormat("Mesh or Material is missing? on {0}",
                                    ORVUtility::PathOfSceneObject(renderer->GetObject()));
            continue;
        }
        if (material->queue < FirstTransparentQueue) continue;
        // Set before any change is made, so a template that is put right in this pass still ends
        // up in filtered.
        isFound = true;
        const int vertices = int(mesh->vertices.size());
        Debug::LogFormat("Shadow Cast/Receive is not matched on object {0}, {1}, mesh = {2}, vertices = {3}",
                         renderer->GetObject().Name(), root.Name(), mesh->name, vertices);
        // Every name contains an empty keyword, so without the first test all meshes would count
        // as named. With a verticeCount of 300, an unnamed mesh of 299 vertices is changed and one
        // of 300 is not.
        const bool isNamed = !meshKeyword->empty() && mesh->name.find(meshKeyword.Get()) != std::string::npos;
        if (found == Found::Reported || !(isNamed || vertices < verticeCount)) continue;
        Debug::LogFormat("Change Mesh Shadow Cast/Recive on Mesh {0} of vertices {1}", mesh->name, vertices);
        renderer->lightProbes = lightProbeUsage.Get();
        renderer->reflectionProbes = reflectionProbeUsage.Get();
        renderer->receivesShadows = receiveShadow.Get();
        renderer->shadowCasting = shadowCastingMpde.Get();
    }
    return isFound;
}
