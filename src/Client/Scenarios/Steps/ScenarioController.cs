using System.Reflection;
using Engine;
using Halden.Common;
using Halden.Statistics;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Scenarios.Steps;

/// <summary>Makes the steps of lessons and missions by their names, runs them and ends them.</summary>
public abstract class ScenarioController
{
    [ZInject] protected readonly ScenarioService scenarioService = null!;
    [ZInject] readonly Scope container = null!;
    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly StatisticController statisticController = null!;

    /// <summary>The class of each kind of step, and what makes it.</summary>
    protected static Dictionary<string, (Type Type, ConstructorInfo Constructor)> GetStepsType()
    {
        var steps = new Dictionary<string, (Type Type, ConstructorInfo Constructor)>();
        foreach (var type in Helper.GetTypes<IScenarioStep>())
        {
            int before = steps.Count;
            foreach (var constructor in type.GetConstructors(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
            {
                if (constructor.GetParameters().Length > 1) continue;
                if (constructor.GetCustomAttribute<DataNameAttribute>() is not { Key: var key }) continue;
                if (!steps.TryAdd(key, (type, constructor)))
                    EngineConsole.LogError($"Failed to parse step '{type.FullName}': Already key '{key}'");
            }
            if (steps.Count == before) EngineConsole.LogError($"Failed to parse step '{type.FullName}': No valid constructors");
        }
        return steps;
    }

    /// <summary>Gives the step when it has run: ended, unless what it has put in place stays. None when it could not be made.</summary>
    protected async Task<IScenarioStep?> RunStep(Type type, ConstructorInfo constructor, JToken data, CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        if (Create(type, constructor, data, out var lesson) is not { } step) return null;
        string id = lesson is { stepId: not "" } ? lesson.stepId : type.FullName!;
        EngineConsole.Log($"Run tutorial step '{id}'");
        container.Fill(step);
        scenarioService.SetMetaStepActive(step.IsMeta);
        bool isInfinity = false;
        try
        {
            var result = await step.Execute(token);
            isInfinity = result.IsInfinity;
            if (!result.IsSuccess) EngineConsole.LogError($"Step '{id}' failed");
            else if (!isInfinity && lesson is { sendToStat: true }) statisticController.SendTutorialEndWatch(lesson.stepId);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            EngineConsole.LogError($"Failed to run step '{id}'");
            EngineConsole.LogException(error);
        }
        finally
        {
            if (!isInfinity) step.End();
        }
        return step;
    }

    /// <param name="lesson">What all steps of the menu have; none for those of a match.</param>
    IScenarioStep? Create(Type type, ConstructorInfo constructor, JToken data, out TutorialData.TutorialStepData? lesson)
    {
        string name = type.FullName!;
        lesson = null;
        try
        {
            object?[] arguments = [.. constructor.GetParameters().Select(parameter => ReadData(data, parameter.ParameterType))];
            lesson = arguments.FirstOrDefault() as TutorialData.TutorialStepData;
            if (arguments is not [null]) return (IScenarioStep)constructor.Invoke(arguments);
            EngineConsole.LogError($"Failed to run step '{name}': Invalid constructor {name}");
        }
        catch (Exception error)
        {
            EngineConsole.LogError($"Failed to run step '{name}': Its data can't be read: {error.GetBaseException().Message}");
        }
        return null;
    }

    /// <summary>A step that takes no record gets the default of whatever it takes.</summary>
    object? ReadData(JToken data, Type kind) => kind.IsValueType ? Activator.CreateInstance(kind) : dataParser.Parse(data, kind);
}
