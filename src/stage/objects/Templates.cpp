#include "Templates.h"

#include "ControlTags.h"
#include "Find.h"
#include "Guarded.h"
#include "Layout.h"
#include "LayoutElement.h"
#include "Picture.h"
#include "Resources.h"

namespace stage
{

namespace
{

// Remembers which file an object was made from, for the error message when Bind finds no control.
class MadeFrom : public Component
{
public:
    explicit MadeFrom(std::string_view path_) : path(path_) {}
    const std::string path;
};

using Sources = std::vector<LayoutElement::Source>;

// The file that an element stands in, the file that includes that one, and so on: a file must not include
// itself.
struct Within
{
    const LayoutFile* file;
    const Within* around = nullptr;

    bool Has(const LayoutFile* wanted) const { return file == wanted || (around && around->Has(wanted)); }
};

bool Includes(const pugi::xml_node& node)
{
    return node.name() == std::string_view("include");
}

std::string_view LastPart(std::string_view path)
{
    return path.substr(path.rfind('/') + 1);
}

void AddPictures(const pugi::xml_node& node, std::vector<std::string>& paths)
{
    if (const pugi::xml_attribute picture = node.attribute("picture"))
        paths.emplace_back(picture.value());
    for (const pugi::xml_node& child : node.children())
        AddPictures(child, paths);
}

// Loads the pictures that a file names as `picture`, together on several cores. Its elements find them loaded
// as long as the caller keeps the result.
std::vector<PicturePtr> PicturesOf(const LayoutFile& file)
{
    std::vector<std::string> paths;
    AddPictures(file.Root(), paths);
    return Pictures::LoadTogether(std::move(paths));
}

void Place(Object& object, LayoutElement& element)
{
    object.name = element.Text("name", object.name);
    object.position = {element.Number("x"), element.Number("y"), element.Number("z")};
    object.euler.z = element.Number("turn");
    if (const std::vector<float> scale = element.Numbers("scale"); !scale.empty())
        object.scale = {scale.front(), scale.back()};
}

void Furnish(Object& object, Sources sources, const Within& within)
{
    const auto [file, node] = sources.back();
    if (Includes(node))
    {
        const std::string path = node.attribute("path").value();
        const auto included = LayoutFile::Open(path);
        if (!included || within.Has(included.get()))
            return file->Complain(node, "can't include \"" + path + "\"");
        object.name = LastPart(path);
        const auto pictures = PicturesOf(*included);
        sources.push_back({included, included->Root()});
        return Furnish(object, std::move(sources), {included.get(), &within});
    }

    LayoutElement element(std::move(sources));
    Place(object, element);
    if (const ControlMaker make = Find(ControlTags(), node.name()))
        Guarded("making", object.name, [&] { make(object, element); });
    else
        element.Complain(std::string("there is no tag <") + node.name() + ">");
    const bool hidden = element.Flag("hidden");
    element.Finish();

    Object& inside = element.Inside() ? *element.Inside() : object;
    for (const pugi::xml_node& child : node.children())
        if (child.type() == pugi::node_element)
            Furnish(inside.AddChild(child.name()), {{file, child}}, within);
    if (hidden)
        object.SetActive(false);
}

} // namespace

Object& Templates::Make(std::string_view path, Object& parent)
{
    // Made apart, so that no component is told that it shows before all is there.
    auto made = std::make_unique<Object>(std::string(LastPart(path)));
    made->Add<MadeFrom>(path);
    if (const auto file = LayoutFile::Open(path))
    {
        const auto pictures = PicturesOf(*file);
        Furnish(*made, {{file, file->Root()}}, {file.get()});
    }
    Object& object = parent.AddChild(std::move(made));
    RebuildLayout(object);
    return object;
}

bool Templates::Exists(std::string_view path)
{
    return !Resources::Find("layouts/" + std::string(path) + ".xml").empty();
}

std::vector<std::string> Templates::In(std::string_view folder)
{
    constexpr std::size_t top = std::string_view("layouts/").size();
    std::vector<std::string> paths = Resources::In("layouts/" + std::string(folder), ".xml");
    for (std::string& path : paths)
        path.erase(0, top);
    return paths;
}

Object& BindObject(Object& root, std::string_view name)
{
    if (Object* found = root.Search(name))
        return *found;
    if (root.name == name)
        return root;
    const auto* origin = root.FindAbove<MadeFrom>();
    Log::Error(origin ? "layouts/" + origin->path + ".xml" : "\"" + root.name + "\"", " has no control \"",
               name, "\"");
    Object& standIn = root.AddChild(std::string(name));
    standIn.SetActive(false);
    return standIn;
}

} // namespace stage
