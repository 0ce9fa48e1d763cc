/*
 * Stores the values of a box of cells in one flat array, with the layers of a cell side by side.
 * Callers name cells of the whole map; PosToInternal shifts them by the offset before an index is
 * made, and Positions shifts them back. Outside the box, reading gives the empty value and
 * removing gives false, but adding and setting throw.
 */
using System.Collections;
using System.Numerics;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Maps;

public sealed partial class MapController
{
    /// <summary>
    /// A value for each cell of a part of the map, in layers. A slot is empty when it holds no object; numbers and
    /// flags are never empty. Enumerating goes column by column.
    /// </summary>
    public sealed class Map<T>(MapCell offset, Int3 size) : IEnumerable<T>
    {
        readonly T?[] items = new T?[size.X * size.Y * size.Z];

        public bool IsValidPosition(MapCell cell) => Contains(PosToInternal(cell));

        /// <summary>
        /// In a map of numbers this is true for each cell inside the box, as a 0 fills its slot
        /// too.
        /// </summary>
        public bool HasItem(MapCell cell, int firstLayer = 0) => GetFirstItemIndex(cell, firstLayer) >= 0;

        /// <summary>The first item from that layer on; the empty value when there is none.</summary>
        public T? GetItem(MapCell cell, int firstLayer = 0) =>
            GetFirstItemIndex(cell, firstLayer) is >= 0 and var index ? items[index] : default;

        /// <summary>
        /// Reads just the one layer and gives the empty value outside the box without the warning
        /// that the other overload logs.
        /// </summary>
        public T? GetItem(Int3 place) =>
            IsValidPosition(new MapCell(place.X, place.Y)) && place.Z >= 0 && place.Z < size.Z ? items[GetIndex(new(place.X, place.Y), place.Z)] : default;

        /// <summary>
        /// Takes the lowest empty layer and throws when there is none. A map of numbers has no
        /// empty slots, so it must be filled by SetItem.
        /// </summary>
        public void AddItem(MapCell cell, T item)
        {
            int free = GetFreeIndex(cell, 0);
            if (free < 0) throw new InvalidOperationException($"Already item in {cell}");
            items[free] = item;
        }

        /// <summary>
        /// Replaces what is there. The layer must be below size.Z: only the cell is checked, and a
        /// higher layer would land in the slots of the next cell.
        /// </summary>
        public void SetItem(MapCell cell, T item, int layer = 0) => items[GetIndex(cell, layer)] = item;

        public bool RemoveItem(MapCell cell, T item)
        {
            if (!IsValidPosition(cell)) return false;
            int first = GetIndex(cell, 0);
            // Searches this cell's slots alone, and by equality, so an equal record is found as
            // well as the same object.
            int found = Array.FindIndex(items, first, size.Z, other => EqualityComparer<T>.Default.Equals(other, item));
            if (found < 0) return false;
            items[found] = default;
            return true;
        }

        // The same for the cell under a point of the ground.
        public bool IsValidPosition(Vector2 point) => IsValidPosition(Map.WorldToCell(point));
        public void AddItem(Vector2 point, T item) => AddItem(Map.WorldToCell(point), item);
        public void SetItem(Vector2 point, T item, int layer) => SetItem(Map.WorldToCell(point), item, layer);
        public bool RemoveItem(Vector2 point, T item) => RemoveItem(Map.WorldToCell(point), item);

        public void Clear() => Array.Clear(items);

        /// <summary>
        /// Gives an index into the whole array and not a layer, or -1 when the slots from that
        /// layer on are taken.
        /// </summary>
        public int GetFreeIndex(MapCell cell, int firstLayer) =>
            Array.FindIndex(items, GetIndex(cell, firstLayer), size.Z - firstLayer, item => item is null);

        public int GetFirstItemIndex(MapCell cell, int firstLayer)
        {
            if (!IsValidPosition(cell))
            {
                EngineConsole.LogWarning($"The cell {cell} lies outside the map");
                return -1;
            }
            // The end is counted from layer 0, so a search that starts higher still stops within
            // this cell.
            for (int index = GetIndex(cell, firstLayer), end = GetIndex(cell, 0) + size.Z; index < end; index++)
                if (items[index] is not null) return index;
            return -1;
        }

        /// <summary>
        /// An item that fills several slots comes once for each of them. The array is read while
        /// the caller enumerates, so later changes show.
        /// </summary>
        public IEnumerable<(T Item, MapCell Cell)> Positions()
        {
            for (int i = 0; i < items.Length; i++)
                if (items[i] is { } item)
                    yield return (item, PosToExternal(IndexToPos2D(i)));
        }

        public IEnumerator<T> GetEnumerator() => Positions().Select(position => position.Item).GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        MapCell PosToInternal(MapCell cell) => new(cell.X - offset.X, cell.Y - offset.Y);
        MapCell PosToExternal(MapCell place) => new(place.X + offset.X, place.Y + offset.Y);
        MapCell IndexToPos2D(int index) => new(index / (size.Y * size.Z), index / size.Z % size.Y);
        /// <summary>
        /// With a size of (4, 3, 2), the place (2, 1) starts at (2 * 3 + 1) * 2 = 14; IndexToPos2D
        /// leads both 14 and 15 back to (2, 1).
        /// </summary>
        int GetFirstIndex(MapCell place) => (place.X * size.Y + place.Y) * size.Z;
        bool Contains(MapCell cell) => cell.X >= 0 && cell.Y >= 0 && cell.X < size.X && cell.Y < size.Y;

        int GetIndex(MapCell cell, int layer)
        {
            var place = PosToInternal(cell);
            // Without this check a y past the end of a column would silently reach the next
            // column.
            if (!Contains(place)) throw new ArgumentOutOfRangeException(nameof(cell), cell, "The cell lies outside the map.");
            return GetFirstIndex(place) + layer;
        }
    }
}
