namespace Halden.Scenarios.Steps;

/// <summary>One thing that a lesson or a mission does. Each constructor names by its data name the step that it makes.</summary>
public interface IScenarioStep
{
    /// <summary>It belongs to the menu, not to a match.</summary>
    bool IsMeta { get; }

    Task<Result> Execute(CancellationToken token);

    /// <summary>Takes back what the step has put in place.</summary>
    Result End();

    /// <param name="IsInfinity">What the step has put in place stays until somebody ends it.</param>
    readonly record struct Result(bool IsSuccess, bool IsInfinity)
    {
        public static readonly Result Success = new(true, false), Failed = new(false, false), Infinity = new(true, true);
    }
}
