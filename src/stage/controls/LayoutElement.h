#pragma once

#include "LayoutFile.h"
#include "Templates.h"

#include <vector>

namespace stage
{

// An element of a layout. What it leaves open is looked up in the styles.
class LayoutElement final : public Templates::Element
{
public:
    struct Source
    {
        std::shared_ptr<LayoutFile> file;
        pugi::xml_node node;
    };
    // The element itself comes last, after the <include> elements that lead to it, whose attributes win over
    // its own.
    explicit LayoutElement(std::vector<Source> sources_);

    Object* Inside() const { return inside; }
    // Logs the attributes that were never asked for, as unknown ones.
    void Finish();

    bool Has(const char* key) override { return Find(key).second != nullptr; }
    std::string Text(const char* key, const std::string& otherwise) override;
    float Number(const char* key, float otherwise) override;
    std::vector<float> Numbers(const char* key) override;
    bool Flag(const char* key, bool otherwise) override;
    stage::Color Color(const char* key, stage::Color otherwise) override;
    std::string Body() override;
    void EncloseIn(Object& object) override { inside = &object; }
    void Complain(const std::string& what) override { own.file->Complain(own.node, what); }

private:
    // The source that sets this attribute, and its value.
    std::pair<const Source*, const char*> Find(const char* key);
    void AddStyles();

    std::vector<Source> sources;
    Source own;
    std::vector<std::string_view> read;
    Object* inside = nullptr;
};

} // namespace stage
