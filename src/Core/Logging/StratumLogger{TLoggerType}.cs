/*
 * Prefixes the tag, so that a subclass named NetLogger logs as "StratumNet".
 */
namespace Quillfen.Stratum.Logging;

public abstract class StratumLogger<TLoggerType> : Logger<TLoggerType> where TLoggerType : StratumLogger<TLoggerType>, new()
{
    const string TagPrefix = "Stratum";

    protected override string GenerateTag() => TagPrefix + base.GenerateTag();
}
