// The records of a metafile: words of 16 bits. Numbers that do not fit become the nearest one that does.
#pragma once

#include "qcplatform.h"

#include <array>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string_view>
#include <vector>

// The low byte numbers the record, the high one says how many words its parameters had at first.
enum class Record : uint16_t {
    EndOfFile = 0x0000,
    SaveContext = 0x001E,
    SetBackgroundMode = 0x0102,
    SetDrawingMode = 0x0104,
    SetFillMode = 0x0106,
    RestoreContext = 0x0127,
    Select = 0x012D,
    SetAlignment = 0x012E,
    Delete = 0x01F0,
    SetBackgroundColor = 0x0201,
    SetLetterColor = 0x0209,
    SetWindowOrigin = 0x020B,
    SetWindowExtent = 0x020C,
    DrawLineTo = 0x0213,
    MoveTo = 0x0214,
    CreatePen = 0x02FA,
    CreateFont = 0x02FB,
    CreateBrush = 0x02FC,
    DrawPolygon = 0x0324,
    DrawPolyline = 0x0325,
    IntersectClipRect = 0x0416,
    DrawRectangle = 0x041B,
    DrawText = 0x0521,
    DrawPolygons = 0x0538,
};

class MetaFileRecords {
public:
    enum ObjectKind { PenObject, BrushObject, FontObject, ObjectKinds };

    MetaFileRecords() : words(HeaderWords) {}

    // A record: its size in words, its kind, and parameters with the last one first.
    void Begin(Record record);
    void Add(int value) { words.push_back(Saturate(value)); }
    void AddColor(COLORREF color);
    void AddBytes(std::string_view bytes, size_t size); // zeros behind the last one
    void End();

    void Put(Record record, std::initializer_list<int> parameters = {});
    void PutColor(Record record, COLORREF color);

    // Ends the record of a new object, which takes the place of the one before.
    void EndAndSelect(ObjectKind kind);
    void DeleteObjects();

    std::vector<unsigned char> Finish();

private:
    static constexpr int HeaderWords = 9;

    static uint16_t Saturate(int value);
    void DeleteObject(int index);

    std::vector<uint16_t> words;
    size_t start = 0; // of the record that is being written
    uint32_t longest = 0;
    std::vector<bool> slots; // a new object takes the first one that is free
    std::array<std::optional<int>, ObjectKinds> objects;
};
