#pragma once

#include "LayoutFile.h"
#include "Object.h"

#include <vector>

namespace stage
{

// An element of a layout, and its attributes. What it leaves open is looked up in the styles. An attribute
// that is missing or malformed gives `otherwise`; a malformed one is logged.
class LayoutElement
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

    bool Has(const char* key) { return Find(key).second != nullptr; }
    std::string Text(const char* key, const std::string& otherwise = {});
    float Number(const char* key, float otherwise = 0);
    // Several of them: "20 40".
    std::vector<float> Numbers(const char* key);
    bool Flag(const char* key, bool otherwise = false);
    // "#b03a2a", "#b03a2a80" or a name from the styles.
    stage::Color Color(const char* key, stage::Color otherwise = {});
    // The text between the tags.
    std::string Body();

    // Makes the child elements inside this object instead of the element's own.
    void EncloseIn(Object& object) { inside = &object; }
    // Logs what is wrong with it, once, with file and line.
    void Complain(const std::string& what) { own.file->Complain(own.node, what); }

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
