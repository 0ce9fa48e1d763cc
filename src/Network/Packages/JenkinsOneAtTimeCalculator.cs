namespace Quillfen.Network.Packages;

/// <summary>The id of a command: the hash of its name, over whole UTF-16 units.</summary>
public static class JenkinsOneAtTimeCalculator
{
    public static uint GetHashCode(string text)
    {
        uint hash = 0;
        foreach (char unit in text)
        {
            hash += unit;
            hash += hash << 10;
            hash ^= hash >> 6;
        }
        hash += hash << 3;
        hash ^= hash >> 11;
        return hash + (hash << 15);
    }
}
