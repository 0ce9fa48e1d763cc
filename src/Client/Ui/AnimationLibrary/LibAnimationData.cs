using System.Numerics;
using Engine;

namespace Halden.Ui.AnimationLibrary;

/// <summary>One named animation as it is written down. What its values mean depends on its kind; a zero vector is none.</summary>
public sealed class LibAnimationData
{
    public string name = "";
    public bool edit;
    public CustomAnimationType customAnimationType;
    public float duration = 1, delay;
    public CurveKey[] curve = [new(0, 0), new(1, 1)];
    public Rounds loopType;
    /// <summary>Negative for ever.</summary>
    public int loops = 1;
    public Vector3 startV3, fromV3, toV3;
    public float start, from, to;
    public int num;
    public string str = "";
    /// <summary>A list, parted by semicolons.</summary>
    public string strArray = "";
    public bool isCondition;
}

/// <summary>A point that an ease passes through, with flat tangents.</summary>
public readonly record struct CurveKey(float time, float value);
