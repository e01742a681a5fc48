/*
 * Chooses the polygons an eye sees, shades them and sorts them so that painting in order lets near
 * ones cover far ones. FacesFromBack takes a normal for each polygon, which decides both
 * visibility and shade. The order then comes from RankFaces, which counts rows and columns between
 * eye and polygon, or from plain distances when the polygons are no grid or their rows or columns
 * overlap. Both write the same Distance field, so one sort serves either way, but the two measures
 * must not be mixed within a list.
 */
#include "types/graph3d/Faces.h"

#include "types/graph3d/Mesh.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>
#include <numbers>
#include <optional>

namespace {

constexpr int Darkest = 1, Lightest = 31;

BoxPoint operator-(const BoxPoint &a, const BoxPoint &b)
{
    return {a.X - b.X, a.Y - b.Y, a.Z - b.Z};
}

double Dot(const BoxPoint &a, const BoxPoint &b)
{
    return a.X * b.X + a.Y * b.Y + a.Z * b.Z;
}

BoxPoint Cross(const BoxPoint &a, const BoxPoint &b)
{
    return {a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X};
}

// Points away from an eye before the front of the polygon.
BoxPoint NormalAt(const Polygon3D &polygon, int corner)
{
    const BoxPoint at = CornerOf(polygon, corner), next = CornerOf(polygon, (corner + 1) % 4),
                   afterNext = CornerOf(polygon, (corner + 2) % 4);
    return Cross(afterNext - at, next - at);
}

// The normal of a polygon that faces the eye; a bent one may do so at one of its corners only.
std::optional<BoxPoint> FacingNormal(const Polygon3D &polygon, const BoxPoint &eye, bool swapped)
{
    constexpr int corners = 3;
    const double side = swapped ? -1 : 1;
    for (int corner = 0; corner < corners; ++corner) {
        const BoxPoint normal = NormalAt(polygon, corner);
        // The normal points away from the eye when the polygon faces it, hence the negative
        // product. A triangle is accepted at its first corner whichever way it faces, so NormalAt
        // does not reach for a fourth corner.
        if (side * Dot(normal, eye - CornerOf(polygon, corner)) < 0 || polygon.VertexCount == 3)
            return BoxPoint{side * normal.X, side * normal.Y, side * normal.Z};
    }
    return std::nullopt;
}

int ShadeOf(const BoxPoint &normal, const BoxPoint &light)
{
    const double level = Lightest * Dot(normal, light) / std::sqrt(Dot(normal, normal));
    // `light` must have length 1, as only the normal is divided by its length. A product of 0.5
    // gives level 15.5 and shade 16; the full 31 is capped to 30 before 1 is added. A normal of
    // length 0 gives no number, fails the comparison and ends up darkest.
    return level > 0 ? Darkest + std::min(int(level), Lightest - Darkest) : Darkest; // no number is dark, too
}

// Rows or columns along one axis of the box, as seen from a place. Whatever hides something else stands
// nearer by rank, even where distances would tell otherwise.
class GridSide {
public:
    void Add(int index, double place)
    {
        if (index >= int(spans.size()))
            spans.resize(size_t(index) + 1);
        Span &span = spans[size_t(index)];
        // The order of the arguments matters: a place that is no number fails the comparison and
        // leaves the span as it was.
        span = {std::min(span.Low, place), std::max(span.High, place)};
    }

    // False when they do not stand side by side.
    bool LookFrom(double eye)
    {
        for (const bool descends : {false, true}) {
            if (IsAscending()) {
                falls = descends;
                FindEye(falls ? -eye : eye);
                return true;
            }
            // Mirroring turns a falling order into a rising one. The spans stay mirrored when that
            // succeeds, so the eye and later places must change sign too; after two failures they
            // are back as they were.
            for (Span &span : spans)
                span = {-span.High, -span.Low};
        }
        return false;
    }

    int RankOf(int index, double place) const
    {
        // Side walls stand before the first one or behind the last one.
        if (index == MeshCell::None)
            index = (falls ? -place : place) <= spans.front().Low ? -1 : int(spans.size());
        // Valid only after LookFrom has succeeded. With the eye in the second of three rows
        // eyeRank is 3: the rows get 2, 0 and 2, and the walls at index -1 and 3 both get 4.
        return std::abs(2 * index + 1 - eyeRank);
    }

private:
    struct Span {
        double Low = std::numeric_limits<double>::infinity();
        double High = -std::numeric_limits<double>::infinity();
    };

    bool IsAscending() const
    {
        constexpr double rounding = 1e-4;
        double end = -std::numeric_limits<double>::infinity();
        for (const Span &span : spans) {
            // An index without polygons keeps its infinite, reversed span; it passes this test and
            // does not move `end`.
            if (span.Low < end - rounding)
                return false;
            end = std::max(end, span.High);
        }
        return true;
    }

    // Spans have odd ranks, the borders between them even ones.
    void FindEye(double eye)
    {
        const int count = int(spans.size());
        int before = 0;
        while (before < count && !(spans[size_t(before)].High > eye))
            ++before;
        // An eye exactly on a border is not within a span, so it gets the even rank between its
        // neighbours.
        const bool within = before < count && spans[size_t(before)].Low < eye;
        eyeRank = 2 * before + within;
        if (!within && before == 0)
            eyeRank = -2; // beyond the side wall
        else if (before == count)
            eyeRank += 2;
    }

    std::vector<Span> spans;
    bool falls = false;
    int eyeRank = 0;
};

struct SortedFace {
    double Distance;
    Face Seen;
};

// By rows and columns; false when the polygons are no even grid.
bool RankFaces(std::vector<SortedFace> &faces, const PolygonList &list, const BoxPoint &eye)
{
    GridSide rows, columns;
    for (const Polygon3D &polygon : list.Polygons) {
        const MeshCell cell = CellOf(polygon);
        // Side walls lack a row or a column and must not widen the spans; RankOf places them later
        // by their first corner.
        if (!IsPolygon(polygon) || cell.Row == MeshCell::None || cell.Column == MeshCell::None)
            continue;
        for (int i = 0; i < polygon.VertexCount; ++i) {
            rows.Add(cell.Row, polygon.Vertex[i][2]);
            columns.Add(cell.Column, polygon.Vertex[i][0]);
        }
    }
    // No face has been given a distance yet, so the caller can start over with DistanceOf.
    if (!rows.LookFrom(eye.Z) || !columns.LookFrom(eye.X))
        return false;
    for (SortedFace &face : faces) {
        const Polygon3D &polygon = list.Polygons[size_t(face.Seen.Polygon)];
        const MeshCell cell = CellOf(polygon);
        face.Distance =
            rows.RankOf(cell.Row, polygon.Vertex[0][2]) + columns.RankOf(cell.Column, polygon.Vertex[0][0]);
    }
    return true;
}

double DistanceOf(const Polygon3D &polygon, const BoxPoint &eye)
{
    BoxPoint sum;
    for (int i = 0; i < polygon.VertexCount; ++i) {
        const BoxPoint corner = CornerOf(polygon, i);
        sum = {sum.X + corner.X, sum.Y + corner.Y, sum.Z + corner.Z};
    }
    const double share = 1.0 / polygon.VertexCount;
    const BoxPoint away = BoxPoint{sum.X * share, sum.Y * share, sum.Z * share} - eye;
    const double distance = Dot(away, away);
    // The square is enough for sorting. A result that is no number would break the order the sort
    // requires, so it becomes infinite and is drawn first.
    return distance == distance ? distance : std::numeric_limits<double>::infinity();
}

} // namespace

std::vector<Face> FacesFromBack(const PolygonList &list, const BoxView &view, FaceRules rules)
{
    const BoxPoint eye = view.Eye(),
                   light = view.FromFront({1 / std::numbers::sqrt2, 0, -1 / std::numbers::sqrt2});
    std::vector<SortedFace> faces;
    faces.reserve(list.Polygons.size());
    for (int i = 0; i < int(list.Polygons.size()); ++i) {
        const Polygon3D &polygon = list.Polygons[size_t(i)];
        if (!IsPolygon(polygon))
            continue;
        const std::optional<BoxPoint> normal = FacingNormal(polygon, eye, list.BacksUpward);
        if (normal || !rules.HideBacks)
            faces.push_back({0, {i, normal ? ShadeOf(*normal, light) : Darkest}});
    }
    if (!rules.IsGrid || !RankFaces(faces, list, eye)) {
        for (SortedFace &face : faces)
            face.Distance = DistanceOf(list.Polygons[size_t(face.Seen.Polygon)], eye);
    }
    // Ranks are whole numbers and often equal; a stable sort keeps such faces in list order from
    // one drawing to the next.
    std::stable_sort(faces.begin(), faces.end(),
                     [](const SortedFace &a, const SortedFace &b) { return a.Distance > b.Distance; });
    std::vector<Face> order;
    order.reserve(faces.size());
    for (const SortedFace &face : faces)
        order.push_back(face.Seen);
    return order;
}
