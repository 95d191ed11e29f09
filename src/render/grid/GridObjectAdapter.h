#pragma once

#include "engine/template/Field.h"
#include "render/grid/GridMapXml.h"
#include "render/grid/GridObjectDatabase.h"

namespace GridMap {

/// A database whose entries are records, which go into XML files and come back.
template <class T>
class GridObjectAdapter : public GridObjectDatabase, public Engine::FieldOwner {
public:
    Engine::FieldList<T> data{this, "data"};

    int Count() const override { return int(data.Size()); }
    void Export(const std::filesystem::path& path) const override {
        Engine::Value::List records;
        for (const auto& entry : data) records.push_back(Engine::ReadRecord(*entry));
        GridMapXml::ToXml(path, records);
    }
    /// In place of all entries; without the file there are none afterwards.
    void Import(const std::filesystem::path& path) override {
        const auto records = GridMapXml::FromXml(path);
        data.Resize(0);
        for (const Engine::Value& record : records.value_or(Engine::Value::List()))
            Engine::WriteRecord(*data.Add(), record);
    }
};

}  // namespace GridMap
