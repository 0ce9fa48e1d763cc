/*
 * Lets MapController file a piece of ground under its own cell.
 */
namespace Halden.Combat.Maps;

public interface ITurf
{
    MapCell Cell { get; }
}
