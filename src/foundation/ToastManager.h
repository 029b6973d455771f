#pragma once

#include <string>

// A one-line notice that comes, stays two seconds and goes by itself.
class ToastManager
{
public:
    static void ShowToast(const std::string& text);
};
