namespace Quillfen.Kinlay.Analytics;

// The collector's types. Each name is the postfix itself, but for the few that AnalyticsValidationRules lists.

public enum StringPostfixTypeLimit
{
    String = 0,
    LongString = 1,
    Pd8 = 2,
    Pd16 = 3,
    Td8 = 4,
    Td16 = 5,
    Dict = 6,
}

public enum DateTimePostfixTypeLimit
{
    Date = 0,
    DateTime = 1,
}

public enum IntPostfixTypeLimit
{
    ui8 = 0,
    ui16 = 1,
    i8 = 2,
    i16 = 3,
}

public enum LongPostfixTypeLimit
{
    ui32 = 0,
    ui64 = 1,
    i32 = 2,
    i64 = 3,
}

public enum StringArrayPostfixTypeLimit
{
    arrpd8 = 0,
    arrpd16 = 1,
    arrtd8 = 2,
    arrtd16 = 3,
}

public enum SexTypeLimit
{
    Unknown = 0,
    Female = 1,
    Male = 2,
}
