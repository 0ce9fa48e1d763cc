namespace Quillfen.Kinlay.Common;

public static partial class Extentions
{
    public static bool isMobile(this Platform platform) => platform is Platform.IOS or Platform.ANDROID or Platform.WINMOBILE or Platform.AMAZONE;
    public static bool isMobileOrDesktop(this Platform platform) => platform.isMobile() || platform == Platform.DESKTOP;
}
