#pragma once

#include "Control.h"
#include "Event.h"

#include <string>
#include <vector>

namespace stage
{

class Label;

// Shows one of several texts; a click lets the others drop down to choose from.
class Dropdown : public Control
{
public:
    const std::vector<std::string>& Options() const { return options; }
    // Keeps the choice where there still is one.
    void SetOptions(std::vector<std::string> to);
    int Chosen() const { return chosen; }
    // Tells of it if that is a change.
    void Choose(int index);
    Event<int> changed;

    // Of the lines in the list.
    ControlFace line;
    // The text of the choice: the label below the dropdown. The lines are written alike.
    Label& Caption() const;

    // The one whose list hangs open; there is never a second.
    static Dropdown* Opened() { return opened.Get(); }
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
