namespace Quillfen.Kinlay.Common;

/// <summary>The parts of a profile that can be asked for.</summary>
[Flags]
public enum UserProperty
{
    NICKNAME = 1,
    GENDER = 2,
    PHOTO = 4,
    PHOTO_MEDIUM = 8,
    PHOTO_BIG = 16,
    BIRTHDAY = 32,
    FIRSTNAME = 64,
    LASTNAME = 128,
    PROFILE_URL = 256,
    LIKES = 512,
    EMAIL = 1024,
    EXT_ID = 2048,
    DEFAULT = NICKNAME | GENDER | PHOTO | PHOTO_MEDIUM | PHOTO_BIG | BIRTHDAY | FIRSTNAME | LASTNAME | PROFILE_URL | EMAIL,
}

public enum Sex
{
    UNKNOWN = 0,
    FEMALE = 1,
    MALE = 2,
}
