/*
 * Loads a method's name and cuts off its trailing number, with a lone a or b before it: "Bar a12"
 * becomes "Bar".
 */
#include "dialogs/MethodNames.h"

#include "platform/kernel/Resources.h"

std::string LoadMethodName(int textId)
{
    std::string text = LoadString(textId);
    const size_t number = text.find_last_not_of("0123456789");
    // Digits alone, or none at the end, leave the text whole.
    if (number == std::string::npos || number + 1 == text.size())
        return text;
    size_t end = number + 1;
    const bool hasVariant =
        (text[number] == 'a' || text[number] == 'b') && number > 0 && text[number - 1] == ' ';
    if (hasVariant)
        --end;
    const size_t last = text.find_last_not_of(' ', end - 1);
    return text.substr(0, last + 1);
}
