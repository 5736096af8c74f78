-- Adds up the attempts that have ended.

DELETE FROM level_totals;
INSERT INTO level_totals(game_type, mode, difficulty, started, won, time_played, score, best_time)
  SELECT s.game_type, s.mode, s.difficulty, count(*), count(r.id), total(r.time_played),
         ifnull(sum(r.score), 0), min(r.time_played)
  FROM started_levels AS s
  LEFT JOIN (SELECT id, time_played, score FROM statistics JOIN completed_levels USING(id)
             UNION ALL
             SELECT id, time_played, score FROM dc_statistics JOIN dc_completed_levels USING(id)) AS r
    USING(id)
  GROUP BY s.game_type, s.mode, s.difficulty;
