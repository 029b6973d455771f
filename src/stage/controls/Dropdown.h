#pragma once

#include "Control.h"
#include "Event.h"

#include <string>
#include <vector>

namespace stage
{

class Label;

// Shows one of several texts; a click opens a list of them all to choose from.
class Dropdown : public Control
{
public:
    const std::vector<std::string>& Options() const { return options; }
    // The chosen index stays, or becomes the last one if it is beyond the new list. Doesn't tell `changed`.
    void SetOptions(std::vector<std::string> to);
    int Chosen() const { return chosen; }
    // Tells `changed` if the choice changes. Ignores an index that isn't there.
    void Choose(int index);
    Event<int> changed;

    // Of the lines in the list.
    ControlFace line;
    // The label that shows the choice, below the dropdown in the tree. The lines of the list take its text
    // style.
    Label& Caption() const;

    // The dropdown whose list is open, or nullptr; there is never a second.
    static Dropdown* Opened() { return opened.Get(); }
    // Only while the list is open.
    Object& List() const { return *list; }
    void Close();

    void OnClick(int) override;
    void Draw(Painter& painter, const Affine& place) override;

private:
    void OnFrame() override;
    void OnHidden() override { Close(); }
    void Open();
    void AddLine(Object& content, int index);

    std::vector<std::string> options;
    int chosen = 0;
    Handle<Object> list;
    long long openedIn = 0; // frame
    static inline Handle<Dropdown> opened;
};

} // namespace stage
