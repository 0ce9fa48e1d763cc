namespace Quillfen.Kinlay.Engine.IOS;

/// <summary>The entry points of a plug-in that this build lacks. A build that has it overrides them.</summary>
public class NativeCall
{
    public virtual string? Device_id() => throw Absent();
    public virtual bool GameCenter_isSignedIn() => throw Absent();
    public virtual void GameCenter_GenerateVerificationSignature() => throw Absent();
    public virtual void GameCenter_Login(bool silent) => throw Absent();
    public virtual int GetPreferredNamesLenght() => throw Absent();
    public virtual void GetPreferredNames(nint[] names) => throw Absent();

    static NotSupportedException Absent() => new("The plug-in is not supported on this platform");
}
