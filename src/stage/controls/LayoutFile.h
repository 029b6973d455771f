#pragma once

#include <pugixml.hpp>

#include <memory>
#include <set>
#include <string>
#include <string_view>

namespace stage
{

// A layout as XML.
class LayoutFile
{
public:
    // By its path below the layouts, without ending. Read when it is first asked for and
    // again when it has changed or was idle; nullptr, and logged, if nothing of it can be read.
    static std::shared_ptr<LayoutFile> Open(std::string_view path);

    pugi::xml_node Root() const { return document.document_element(); }
    // Logs what is wrong there, once.
    void Complain(const pugi::xml_node& where, const std::string& what);

private:
    static std::shared_ptr<LayoutFile> Read(const std::string& resource);
    std::string Line(std::ptrdiff_t offset) const;
    void Complain(std::ptrdiff_t offset, const std::string& what);

    std::string path, text;
    pugi::xml_document document;
    std::set<std::string> complaints;
};

} // namespace stage
