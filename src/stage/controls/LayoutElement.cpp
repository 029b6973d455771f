#include "LayoutElement.h"

#include "Pixels.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <sstream>

namespace stage
{

namespace
{

// Attributes write a line break as "\n", since XML turns a real one into a blank.
std::string WithBreaks(std::string text)
{
    for (std::size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at)
        text.replace(at, 2, "\n");
    return text;
}

std::optional<float> ReadNumber(std::string_view text)
{
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc{} && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

std::optional<Color> ColorOf(std::string_view code)
{
    return code.starts_with('#') ? ReadColor(code.substr(1)) : std::nullopt;
}

bool PathOfInclude(const pugi::xml_attribute& attribute, const pugi::xml_node& node)
{
    return attribute.name() == std::string_view("path") && node.name() == std::string_view("include");
}

pugi::xml_node StyleRow(const LayoutFile& styles, std::string_view tag, std::string_view style)
{
    return styles.Root().find_child(
        [&](const pugi::xml_node& row)
        { return row.name() == tag && std::string_view(row.attribute("style").value()) == style; });
}

} // namespace

LayoutElement::LayoutElement(std::vector<Source> sources_) : sources(std::move(sources_)), own(sources.back())
{
    AddStyles();
}

void LayoutElement::AddStyles()
{
    const auto styles = LayoutFile::Open("styles");
    if (!styles)
        return;
    std::istringstream names(Text("style", {}));
    for (std::string name; names >> name;)
    {
        if (const pugi::xml_node row = StyleRow(*styles, own.node.name(), name))
            sources.push_back({styles, row});
        else
            Complain("there is no style \"" + name + "\" for <" + own.node.name() + ">");
    }
    if (const pugi::xml_node row = StyleRow(*styles, own.node.name(), ""))
        sources.push_back({styles, row});
}

std::pair<const LayoutElement::Source*, const char*> LayoutElement::Find(const char* key)
{
    if (std::ranges::find(read, key) == read.end())
        read.emplace_back(key);
    for (const Source& source : sources)
        if (const pugi::xml_attribute attribute = source.node.attribute(key))
            return {&source, attribute.value()};
    return {};
}

void LayoutElement::Finish()
{
    for (const Source& source : sources)
        for (const pugi::xml_attribute& attribute : source.node.attributes())
            if (std::ranges::find(read, attribute.name()) == read.end() &&
                !PathOfInclude(attribute, source.node))
                source.file->Complain(source.node, std::string("<") + source.node.name() +
                                                       "> has no attribute \"" + attribute.name() + "\"");
}

std::string LayoutElement::Text(const char* key, const std::string& otherwise)
{
    const char* value = Find(key).second;
    return value ? WithBreaks(value) : otherwise;
}

float LayoutElement::Number(const char* key, float otherwise)
{
    const auto [source, value] = Find(key);
    if (!value)
        return otherwise;
    if (const auto number = ReadNumber(value))
        return *number;
    source->file->Complain(source->node, std::string(key) + "=\"" + value + "\" is no number");
    return otherwise;
}

std::vector<float> LayoutElement::Numbers(const char* key)
{
    std::vector<float> numbers;
    const auto [source, value] = Find(key);
    std::istringstream words(value ? value : "");
    for (std::string word; words >> word;)
        if (const auto number = ReadNumber(word))
            numbers.push_back(*number);
        else
            source->file->Complain(source->node, std::string(key) + ": \"" + word + "\" is no number");
    return numbers;
}

bool LayoutElement::Flag(const char* key, bool otherwise)
{
    const auto [source, value] = Find(key);
    const std::string_view word = value ? value : "";
    if (word == "true" || word == "false")
        return word == "true";
    if (value)
        source->file->Complain(source->node,
                               std::string(key) + "=\"" + value + "\" is neither true nor false");
    return otherwise;
}

stage::Color LayoutElement::Color(const char* key, stage::Color otherwise)
{
    const auto [source, value] = Find(key);
    if (!value)
        return otherwise;
    if (const auto color = ColorOf(value))
        return *color;
    if (const auto styles = LayoutFile::Open("styles"))
        if (const auto row = styles->Root().find_child_by_attribute("color", "name", value))
            if (const auto color = ColorOf(row.attribute("value").value()))
                return *color;
    source->file->Complain(source->node, std::string(key) + "=\"" + value + "\" is no colour");
    return otherwise;
}

// Drops indentation and blank lines: they belong to the file, not to the text.
std::string LayoutElement::Body()
{
    std::istringstream lines(own.node.text().get());
    std::string body;
    for (std::string line; std::getline(lines, line);)
    {
        const std::size_t first = line.find_first_not_of(" \t"), last = line.find_last_not_of(" \t");
        if (first != std::string::npos)
            body += (body.empty() ? "" : "\n") + line.substr(first, last + 1 - first);
    }
    return body;
}

} // namespace stage
